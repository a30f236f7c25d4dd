/** Text keys of the steps of an identity check, by the exchange's names. */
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

/** Returns the text keys for a comma-separated list of steps. Skips unknown steps. */
export const requirementsOf = (steps: string): readonly string[] =>
  steps.split(',').flatMap((step) => STEPS[step] ?? []);
