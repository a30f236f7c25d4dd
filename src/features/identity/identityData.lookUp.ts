import { basicLevelOf, fetchIdentityRecords, IDENTITY_STATUS } from '@/data/identity';
import { defineLookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

const { underReview, passed } = IDENTITY_STATUS;

/**
 * Documents that the exchange has received are under review. If the user returns much later, they
 * may already be approved.
 */
export const identityDataLookUp = defineLookUp('identityPapers', {
  title: () => l10nTranslate('sending_papers'),
  async find() {
    const status = basicLevelOf(await fetchIdentityRecords())?.status;
    return status === underReview || status === passed;
  },
  openRecords: () => push('/kycHome'),
});
