import type { IdentityData } from '@/data/identity';

/** For China, the form has a single field for the full name. */
const CHINA_DIAL_CODE = '+86';

export const hasSingleNameField = ({ numberCode }: IdentityData) => numberCode === CHINA_DIAL_CODE;

/** Returns the text key of the first problem, or null if the data are complete. */
export function findIdentityDataProblem(identityData: IdentityData): string | null {
  const { countryCode, certificateType, certificateNumber, userName, familyName, name } =
    identityData;
  if (!countryCode) return 'mine_selectCountry';
  if (!certificateType) return 'mine_selectCertificateType';
  if (!certificateNumber.trim()) return 'mine_inputCertificateId';
  const names = hasSingleNameField(identityData) ? [userName] : [familyName, name];
  return names.every((part) => part.trim()) ? null : 'mine_inputKycName';
}

/** Removes names that the form no longer shows, because the user has changed the country since. */
export const clearHiddenNames = (identityData: IdentityData): IdentityData =>
  hasSingleNameField(identityData)
    ? { ...identityData, familyName: '', name: '' }
    : { ...identityData, userName: '' };
