/** The steps of a check, by the exchange's own names. */
const STEPS: Readonly<Record<string, string>> = {
  REGISTRATION_SUCCESSFUL: 'mine_kycRegisterSuccess',
  APPLICANT_DATA: 'mine_kycBaseInfo',
  IDENTITY_DOCUMENT: 'mine_kycIdCard',
  SELFIE: 'mine_kycSelfie',
  TWO_SELFIE: 'mine_kycSelfie2',
  PROOF_OF_RESIDENCE: 'mine_kycProofResidency',
  TWO_PROOF_OF_RESIDENCE: 'mine_kycProofResidency2',
  QUESTIONNAIRE: 'mine_kycQuestionnaire',
  PHONE_VERIFICATION: 'mine_kycTelephoneVer',
  EMAIL_VERIFICATION: 'mine_kycEmailVer',
  FACE_RECOGNITION: 'mine_kycFaceVer',
  COMPANY_DATA: 'mine_kycCompanyInfo',
  UBO: 'mine_kycBeneficiaryOwner',
  SHAREHOLDER: 'mine_kycShareholder',
  REPERSENTATIVES: 'mine_kycCorporate',
};

/** The texts of the steps; one that the app doesn't know is left out. */
export const requirementsOf = (steps: string): readonly string[] =>
  steps.split(',').flatMap((step) => STEPS[step] ?? []);
