// What the members' service answers. Most answers have an envelope. Those of site code, and what the page asks after a
// reload, have none. Only the resolver of protected pages refuses with an error status.
import { answered } from '../answers'

type Fields = Record<string, unknown>

export const member = (more: Fields = {}): Fields => ({
  id: 'm1',
  email: 'ada@mail.example',
  name: 'Ada',
  status: 'ACTIVE',
  emailVerified: true,
  owner: false,
  attributes: { nickname: 'ada' },
  ...more,
})
/** Site code's registration names the address otherwise. */
export const codeMember = ({ email, ...more }: Fields = member()): Fields => ({ ...more, loginEmail: email })

export const answers = {
  /** The token is null, and never left out, while an address waits for its confirmation. */
  login: (siteMemberDto: Fields, sessionToken: string | null = 'signed') => answered({ siteMemberDto, sessionToken }),
  register: ({ emailVerified, ...siteMemberDto }: Fields, sessionToken: string | null = 'signed') =>
    answered({
      siteMemberDto,
      sessionToken,
      emailVerified,
      status: siteMemberDto['status'],
      email: siteMemberDto['email'],
    }),
  /** An applicant is no member yet, so there is no member record. */
  apply: (email: string) => answered({ email, status: 'APPLICANT', sessionToken: null }),
  signUp: (registered: Fields, token?: string | null, approvalToken?: string) => ({
    ...(token && { session: { token } }),
    member: registered,
    ...(approvalToken && { approvalToken }),
  }),
  /** An applicant gets no session. */
  social: (siteMemberDto: Fields, sessionToken?: string | null) =>
    answered({ siteMemberDto, ...(sessionToken && { smSession: { sessionToken } }) }),
  /** The files of the pages that are for members, if the site has any. */
  verify: (pages?: Record<string, string>) => answered({ pages }),
  details: answered,
  pages: (authorizedPages: Record<string, string>) => ({ authorizedPages }),
  logout: () => null,
  /** A mail was sent, or a password changed. */
  done: () => answered(null),
  pagePassword: (...urls: string[]) => answered({ urls }),
}
