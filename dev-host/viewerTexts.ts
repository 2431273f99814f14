// The viewer's own texts in other languages, as the hosting service publishes them: by language, namespace and key.
// What is missing here stays in English.
type Texts = Readonly<Record<string, string>>

/**
 * Names for controls and regions, found by the whole key. That is why the same word stands here
 * several times: "Anterior" belongs to the gallery and to the slide show, and a change to one
 * leaves the other as it is. A misspelt key raises no error, because any string is allowed as a
 * key; its text just stays in English. The name of this constant is also the name of its namespace
 * below, through the shorthand property, so renaming it would move the texts.
 */
const ariaLabels: Texts = {
  Anchor_AriaLabel_Top_Page: 'Topo da página', Anchor_AriaLabel_Bottom_Page: 'Fim da página',
  dropDownMenu_AriaLabel_TopLevel_SiteNavigation: 'Site', ListMenu_AriaLabel_More: 'Mais',
  VerticalAnchorsMenu_AriaLabel: 'Nesta página', LinkBar_AriaLabel_SocialBarContainer: 'Redes sociais',
  LanguageSelector_AriaLabel: 'Idioma', LoginSocialBar_AriaLabel_Pages: 'As minhas páginas',
  QuickActionBar_AriaLabel: 'Ações rápidas', QuickActionBar_AriaLabel_More: 'Mais ações',
  QuickActionBar_Call: 'Ligar', QuickActionBar_Email: 'E-mail', QuickActionBar_Findus: 'Como chegar',
  Gallery_AriaLabel_Previous: 'Anterior', Gallery_AriaLabel_Next: 'Seguinte', Gallery_AriaLabel_Play: 'Reproduzir',
  Gallery_AriaLabel_Pause: 'Pausa', Gallery_AriaLabel_ShowMore: 'Mostrar mais',
  SlideShow_AriaLabel_Previous: 'Anterior', SlideShow_AriaLabel_Next: 'Seguinte',
  SlideShow_AriaLabel_Slideshow: 'Apresentação', SlideShow_AriaLabel_Slide: 'Diapositivo',
  AudioPlayer_AriaLabel_Play: 'Reproduzir', AudioPlayer_AriaLabel_Pause: 'Pausa',
  AudioPlayer_AriaLabel_Position: 'Posição',
  MediaControls_AriaLabel_Video: 'Vídeo', MediaControls_AriaLabel_Play: 'Reproduzir',
  MediaControls_AriaLabel_Pause: 'Pausa', MediaControls_AriaLabel_Position: 'Posição',
  MediaControls_AriaLabel_Volume: 'Volume',
}
/**
 * Texts of the dialogs for members and passwords. A number at the end of a key is part of the key
 * and has to stay exact. `{0}` marks the place of a value and must be kept in a translation,
 * wherever the sentence needs it. Some sentences are spread over several keys: "Ao registar-se
 * aceita os" ends in an article that fits "termos de utilização", so these two have to be changed
 * together. The 4 characters in the password's message are plain text, and don't follow a rule
 * that changes elsewhere.
 */
const dialogs: Texts = {
  SMForm_Error_17005: 'Introduza a palavra-passe correta.', SMForm_Error_18880: 'Indique um e-mail',
  SMForm_Error_19958: 'O seu pedido aguarda a aprovação do dono do site',
  SMForm_Error_19972: 'Parece que esta ligação já não é válida', SMForm_Error_19976: 'E-mail ou palavra-passe errados',
  SMForm_Error_19980: 'O dono do site recusou o acesso', SMForm_Error_19995: 'Já existe uma conta com este e-mail.',
  SMForm_Error_19999: 'Não há nenhuma conta com este e-mail. Tente de novo.',
  SMForm_Error_429: 'Demasiadas tentativas. Espere um minuto e tente de novo.',
  SMForm_Error_General_Err: 'Algo correu mal. Tente de novo mais tarde.',
  PasswordLogin_Wrong_Password: 'Introduza a palavra-passe correta',
  SMForm_Email: 'E-mail', SMForm_Password: 'Palavra-passe', SMForm_New_Password: 'Nova palavra-passe',
  SMForm_Retype_Password: 'Repita a palavra-passe', SMForm_Error_Email: 'Indique um e-mail, como nome@exemplo.com',
  SMForm_Error_Password: 'Indique uma palavra-passe com pelo menos 4 caracteres',
  SMForm_Error_Retype: 'As duas palavras-passe são diferentes', SMForm_Waiting: 'Ainda à espera de resposta…',
  SMForm_Join_Community: 'Mostrar o meu perfil aos outros membros',
  SMContainer_Close: 'Fechar', SMContainer_OK: 'OK', SMContainer_Login: 'Entrar', SMContainer_Sign_Up: 'Registar',
  SMContainer_Need_Account: 'É novo aqui? Registe-se', SMContainer_Have_Account: 'Já é membro? Entre',
  SMContainer_Continue_With: 'Continuar com {0}', SMContainer_Forgot_Password: 'Esqueceu-se da palavra-passe?',
  SMContainer_Agree: 'Ao registar-se aceita os', SMContainer_Terms: 'termos de utilização',
  SMContainer_Privacy: 'política de privacidade', SMContainer_Conduct: 'código de conduta',
  Reset_Password_Title: 'Nova palavra-passe',
  Reset_Password_Intro: 'Diga-nos o seu e-mail. Enviamos uma ligação para escolher uma nova palavra-passe.',
  Reset_Password_Send: 'Enviar a ligação', Reset_Password_Choose: 'Escolha uma nova palavra-passe',
  Reset_Password_Save: 'Guardar', Reset_Password_New_Link: 'Enviar uma nova ligação', Reset_Password_OK: 'Entendido',
  Password_Page_Title: 'Esta página tem uma palavra-passe', Password_Page_Intro: 'Introduza-a para continuar.',
  Password_Page_Open: 'Abrir a página', Verify_Title: 'Confirme o seu e-mail',
  Verify_Intro: 'Enviámos-lhe uma ligação. Siga-a para confirmar o endereço, e depois entre.',
  Verify_Resend: 'Enviar de novo', Verify_Sent_Title: 'Vai outro e-mail a caminho',
  Verify_Sent_Intro: 'Pode demorar uns minutos. Veja também a pasta de spam.', Welcome_Title: 'Bem-vindo!',
  Welcome_Intro: 'Agora é membro. Diga aos outros quem é.', Welcome_Profile: 'Ir para o meu perfil',
  No_Permission_Title: 'Esta página é para outros',
  No_Permission_Intro: 'A sua conta não a pode abrir. Pode entrar com outra.', No_Permission_Switch: 'Mudar de conta',
}

/**
 * Three steps lead to a text: `viewerTexts.pt`, then `loginButtonTranslations`, then
 * `Login_Button_Hello` gives "Olá". The dialogs' table is filed under `dialogMixinTranslations`,
 * not under its own name. A language without an entry gives undefined at the first step, although
 * the type doesn't say so, and a reader has to allow for that before it goes deeper. The advice to
 * reload the page stands in two namespaces, `Platform` and `tpaExtensionTranslations`, so a new
 * wording belongs in both.
 */
export const viewerTexts: Readonly<Record<string, Readonly<Record<string, Texts>>>> = {
  pt: {
    ariaLabels, dialogMixinTranslations: dialogs,
    loginButtonTranslations: {
      Login_Button_Sign_In: 'Entrar', Login_Button_Sign_Out: 'Sair', Login_Button_Hello: 'Olá',
    },
    Platform: {
      PLATFORM_messages_byref_error_uou_title: 'Este conteúdo não carregou',
      PLATFORM_messages_byref_error_uou_description: 'Atualize a página para tentar de novo.',
    },
    tpaExtensionTranslations: {
      TPA_PRELOADER_LOADING: 'A carregar…', tpa_oops: 'Ups!',
      tpa_unavail_problems: 'Não foi possível mostrar este conteúdo.',
      tpa_unavail_problems_2: 'Atualize a página para tentar de novo.',
    },
  },
}
