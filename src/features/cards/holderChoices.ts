/** Options for cardholders: the exchange's codes, with the text keys of their names. */
export const GENDERS = [
  { code: 'M', name: 'assets_male' },
  { code: 'F', name: 'assets_female' },
] as const;

export const ID_TYPES = [
  { code: 'PASSPORT', name: 'assets_passport' },
  { code: 'HK_HKID', name: 'assets_hkIdCard' },
  { code: 'DLN', name: 'assets_driverLicenseNumber' },
  { code: 'GOVERNMENT_ISSUED_ID_CARD', name: 'assets_governmentIssuedIdCard' },
] as const;
