import type { Papers } from '@/data/identity';

/** There a name is written as one. */
const CHINA = '+86';

export const hasWholeName = ({ numberCode }: Papers) => numberCode === CHINA;

/** What is still missing, as a text for the user; null when the photos can follow. */
export function papersProblem(papers: Papers): string | null {
  const { countryCode, certificateType, certificateNumber, userName, familyName, name } = papers;
  if (!countryCode) return 'mine_selectCountry';
  if (!certificateType) return 'mine_selectCertificateType';
  if (!certificateNumber.trim()) return 'mine_inputCertificateId';
  const names = hasWholeName(papers) ? [userName] : [familyName, name];
  return names.every((part) => part.trim()) ? null : 'mine_inputKycName';
}

/** A name typed before another country was chosen is no longer on the screen, and isn't sent. */
export const papersToSend = (papers: Papers): Papers =>
  hasWholeName(papers) ? { ...papers, familyName: '', name: '' } : { ...papers, userName: '' };
