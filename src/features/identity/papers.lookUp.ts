import { basicLevelOf, fetchIdentityRecords, IDENTITY_STATUS } from '@/data/identity';
import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

/** Papers that have arrived are under review. */
export const findPapers = lookUp('identityPapers', {
  title: () => l10nTranslate('sending_papers'),
  find: async () =>
    basicLevelOf(await fetchIdentityRecords())?.status === IDENTITY_STATUS.underReview,
  openRecords: () => push('/kycHome'),
});
