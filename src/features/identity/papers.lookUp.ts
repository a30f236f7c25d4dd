import { basicLevelOf, fetchIdentityRecords, IDENTITY_STATUS } from '@/data/identity';
import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

const { underReview, passed } = IDENTITY_STATUS;

/** Papers that have arrived are under review, and have passed it when the user comes back much later. */
export const findPapers = lookUp('identityPapers', {
  title: () => l10nTranslate('sending_papers'),
  async find() {
    const status = basicLevelOf(await fetchIdentityRecords())?.status;
    return status === underReview || status === passed;
  },
  openRecords: () => push('/kycHome'),
});
