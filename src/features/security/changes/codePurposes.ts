/** Numbers that the exchange gives to the purposes of verification codes. */
export const CODE_PURPOSES = {
  /** Sent to an email address or phone number that is being linked. */
  linkContact: '2',
  /** Sent to the phone number that is being replaced. */
  replacePhone: '3',
  changePassword: '5',
  turnOffPhoneCodes: '14',
  /** Sent to a linked email address or phone number while another one is linked or replaced. */
  changeContact: '15',
  turnOffAuthenticator: '26',
  deleteAccount: { email: '30', mobile: '301' },
  changePasskeys: '50',
} as const;
