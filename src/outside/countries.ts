// Countries and territories, for forms of external packages.

/** Each one's code, name and telephone prefix, in the order of their English names. */
const table = `
AFG Afghanistan 93;ALA Åland Islands 358 18;ALB Albania 355;DZA Algeria 213;ASM American Samoa 1 684;
AND Andorra 376;AGO Angola 244;AIA Anguilla 1 264;ATA Antarctica;ATG Antigua and Barbuda 1 268;ARG Argentina 54;
ARM Armenia 374;ABW Aruba 297;AUS Australia 61;AUT Austria 43;AZE Azerbaijan 994;BHS Bahamas 1 242;
BHR Bahrain 973;BGD Bangladesh 880;BRB Barbados 1 246;BLR Belarus 375;BEL Belgium 32;BLZ Belize 501;
BEN Benin 229;BMU Bermuda 1 441;BTN Bhutan 975;BOL Bolivia, Plurinational State of 591;
BES Bonaire, Sint Eustatius and Saba 599 7;BIH Bosnia and Herzegovina 387;BWA Botswana 267;BVT Bouvet Island;
BRA Brazil 55;IOT British Indian Ocean Territory 246;BRN Brunei Darussalam 673;BGR Bulgaria 359;
BFA Burkina Faso 226;BDI Burundi 257;KHM Cambodia 855;CMR Cameroon 237;CAN Canada 1;CPV Cape Verde 238;
CYM Cayman Islands 1 345;CAF Central African Republic 236;TCD Chad 235;CHL Chile 56;CHN China 86;
CXR Christmas Island 61;CCK Cocos (Keeling) Islands 61;COL Colombia 57;COM Comoros 269;COG Congo 242;
COD Congo, the Democratic Republic of the 243;COK Cook Islands 682;CRI Costa Rica 506;CIV Côte d'Ivoire 225;
HRV Croatia 385;CUB Cuba 53;CUW Curaçao 599 9;CYP Cyprus 357;CZE Czech Republic 420;DNK Denmark 45;
DJI Djibouti 253;DMA Dominica 1 767;DOM Dominican Republic 1 809;ECU Ecuador 593;EGY Egypt 20;
SLV El Salvador 503;GNQ Equatorial Guinea 240;ERI Eritrea 291;EST Estonia 372;ETH Ethiopia 251;
FLK Falkland Islands (Malvinas) 500;FRO Faroe Islands 298;FJI Fiji 679;FIN Finland 358;FRA France 33;
GUF French Guiana 594;PYF French Polynesia 689;ATF French Southern Territories;GAB Gabon 241;GMB Gambia 220;
GEO Georgia 995;DEU Germany 49;GHA Ghana 233;GIB Gibraltar 350;GRC Greece 30;GRL Greenland 299;
GRD Grenada 1 473;GLP Guadeloupe 590;GUM Guam 1 671;GTM Guatemala 502;GGY Guernsey 44;GIN Guinea 224;
GNB Guinea-Bissau 245;GUY Guyana 592;HTI Haiti 509;HMD Heard Island and McDonald Islands;
VAT Holy See (Vatican City State);HND Honduras 504;HKG Hong Kong 852;HUN Hungary 36;ISL Iceland 354;
IND India 91;IDN Indonesia 62;IRN Iran, Islamic Republic of 98;IRQ Iraq 964;IRL Ireland 353;IMN Isle of Man 44;
ISR Israel 972;ITA Italy 39;JAM Jamaica 1 876;JPN Japan 81;JEY Jersey 44;JOR Jordan 962;KAZ Kazakhstan 7;
KEN Kenya 254;KIR Kiribati 686;PRK Korea, Democratic People's Republic of 850;KOR Korea, Republic of 82;
KWT Kuwait 965;KGZ Kyrgyzstan 996;LAO Lao People's Democratic Republic 856;LVA Latvia 371;LBN Lebanon 961;
LSO Lesotho 266;LBR Liberia 231;LBY Libya 218;LIE Liechtenstein 423;LTU Lithuania 370;LUX Luxembourg 352;
MAC Macao 853;MKD Macedonia, the former Yugoslav Republic of 389;MDG Madagascar 261;MWI Malawi 265;
MYS Malaysia 60;MDV Maldives 960;MLI Mali 223;MLT Malta 356;MHL Marshall Islands 692;MTQ Martinique 596;
MRT Mauritania 222;MUS Mauritius 230;MYT Mayotte 262;MEX Mexico 52;FSM Micronesia, Federated States of 691;
MDA Moldova, Republic of 373;MCO Monaco 377;MNG Mongolia 976;MNE Montenegro 382;MSR Montserrat 1 664;
MAR Morocco 212;MOZ Mozambique 258;MMR Myanmar;NAM Namibia 264;NRU Nauru 674;NPL Nepal 977;NLD Netherlands 31;
NCL New Caledonia 687;NZL New Zealand 64;NIC Nicaragua 505;NER Niger 227;NGA Nigeria 234;NIU Niue 683;
NFK Norfolk Island 672;MNP Northern Mariana Islands 1 670;NOR Norway 47;OMN Oman 968;PAK Pakistan 92;
PLW Palau 680;PSE Palestine, State of 970;PAN Panama 507;PNG Papua New Guinea 675;PRY Paraguay 595;PER Peru 51;
PHL Philippines 63;PCN Pitcairn 64;POL Poland 48;PRT Portugal 351;PRI Puerto Rico 1 787;QAT Qatar 974;
REU Réunion 262;ROU Romania 40;RUS Russian Federation 7;RWA Rwanda 250;BLM Saint Barthélemy 590;
SHN Saint Helena, Ascension and Tristan da Cunha 290;KNA Saint Kitts and Nevis 1 869;LCA Saint Lucia 1 758;
MAF Saint Martin (French part) 590;SPM Saint Pierre and Miquelon 508;VCT Saint Vincent and the Grenadines 1 784;
WSM Samoa 685;SMR San Marino 378;STP Sao Tome and Principe 239;SAU Saudi Arabia 966;SEN Senegal 221;
SRB Serbia 381;SYC Seychelles 248;SLE Sierra Leone 232;SGP Singapore 65;SXM Sint Maarten (Dutch part) 1 721;
SVK Slovakia 421;SVN Slovenia 386;SLB Solomon Islands 677;SOM Somalia 252;ZAF South Africa 27;
SGS South Georgia and the South Sandwich Islands 500;SSD South Sudan 211;ESP Spain 34;LKA Sri Lanka 94;
SDN Sudan 249;SUR Suriname 597;SJM Svalbard and Jan Mayen 47 79;SWZ Swaziland 268;SWE Sweden 46;
CHE Switzerland 41;SYR Syrian Arab Republic 963;TWN Taiwan, Province of China 886;TJK Tajikistan 992;
TZA Tanzania, United Republic of 255;THA Thailand 66;TLS Timor-Leste;TGO Togo 228;TKL Tokelau 690;TON Tonga 676;
TTO Trinidad and Tobago 1 868;TUN Tunisia 216;TUR Turkey 90;TKM Turkmenistan 993;
TCA Turks and Caicos Islands 1 649;TUV Tuvalu 688;UGA Uganda 256;UKR Ukraine 380;ARE United Arab Emirates 971;
GBR United Kingdom 44;USA United States 1;UMI United States Minor Outlying Islands;URY Uruguay 598;
UZB Uzbekistan 998;VUT Vanuatu 678;VEN Venezuela, Bolivarian Republic of 58;VNM Viet Nam 84;
VGB Virgin Islands, British;VIR Virgin Islands, U.S.;WLF Wallis and Futuna 681;ESH Western Sahara;YEM Yemen 967;
ZMB Zambia 260;ZWE Zimbabwe 263`

/** The alphabets that are written besides the plain Latin one. */
const alphabets: Readonly<Record<string, string>> = {
  hebrew: 'ISR',
  arabic: 'DZA BHR TCD COM DJI EGY ERI IRQ JOR KWT LBN LBY MRT MAR OMN PSE QAT SAU SOM SDN SYR TUN ARE YEM ISR',
  cyrillic: 'BLR BIH BGR MKD MNE RUS SRB UKR',
  'latin-ext': 'HRV CZE HUN LVA POL ROU TUR',
  japanese: 'JPN',
  korean: 'PRK KOR',
}

/**
 * What one row of the table becomes. The three-letter code isn't repeated here, since it is the
 * key under which the entry is stored in `countries`.
 */
interface Country {
  countryName: string
  /**
   * The names of the entries in `alphabets` whose list has this country, in the order in which
   * `alphabets` declares them. Israel gets `['hebrew', 'arabic']`. A country in none of the lists,
   * such as France, gets an empty array, which stands for the plain Latin alphabet alone.
   */
  characterSets: readonly string[]
  /**
   * A plus sign and the digits, with the table's spaces kept: `+33` for France, `+1 684` for
   * American Samoa. Rows without a number, such as Antarctica, give an empty string and not a lone
   * plus sign, so it can be tested for truth.
   */
  phoneCode: string
}
/**
 * The table is parsed once, when the module loads. Trimming removes the line break after the
 * opening backtick, which would otherwise keep the first row from matching. The split at a
 * semicolon also swallows the line break behind it, but a row itself may not be broken across
 * lines. The last row has no semicolon, since one there would produce an additional empty row. The
 * codes become keys in table order, and if a code appeared twice, the later row would replace the
 * earlier one.
 */
export const countryCodes = {
  countries: Object.fromEntries(
    table
      .trim()
      .split(/;\s*/)
      .map((row): [string, Country] => {
        // The name is matched lazily, so it stops at the first space after which only digits and
        // spaces remain. `ALA Åland Islands 358 18` gives `ALA`, `Åland Islands` and `358 18`,
        // while a greedy match would take the number into the name. Without a number, the name
        // runs to the end and `phone` is undefined. A row that doesn't match throws no error but
        // ends up under an empty code.
        const [, code = '', countryName = '', phone] = /^(\w{3}) (.*?)(?: (\d[\d ]*))?$/.exec(row) ?? []
        // This looks for text within a string, not for an element of a list. It works because
        // codes have three letters and stand between spaces, so no match can start in one code and
        // end in the next.
        const characterSets = Object.keys(alphabets).filter(name => alphabets[name]!.includes(code))
        return [code, { countryName, characterSets, phoneCode: phone ? `+${phone}` : '' }]
      }),
  ),
}
