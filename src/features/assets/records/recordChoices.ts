import { type AccountFeatures, useAccountFeatures } from '@/data/assets/accountFeatures';
import { hasRecordPage, RECORD_KINDS, type RecordKind } from '@/views/records';

const kinds = Object.keys(RECORD_KINDS) as RecordKind[];

function isOffered(kind: RecordKind, { futures, earn, needsEarnConsent }: AccountFeatures) {
  if (kind === 'futuresTransactions' || kind === 'futuresOrders') return futures;
  if (kind === 'earnTransactions') return earn && !needsEarnConsent;
  return true;
}

/** The records that the user can have. */
export function useRecordChoices() {
  const features = useAccountFeatures();
  const choices = kinds.filter((kind) => hasRecordPage(kind) && isOffered(kind, features));
  return { isKnown: features.isKnown, choices };
}
