import { useAccountFeatures } from '@/data/assets/accountFeatures';
import {
  ACCOUNTS,
  type AccountFeatures,
  type AccountTotals,
  holdsMoney,
  useAccountTotals,
} from '@/data/assets/accounts';
import { hasRecordPage, RECORD_KINDS, type RecordKind } from '@/views/records';

const kinds = Object.keys(RECORD_KINDS) as RecordKind[];

function isOffered(kind: RecordKind, features: AccountFeatures, totals: AccountTotals | undefined) {
  const { account } = RECORD_KINDS[kind];
  if (!account) return true;
  const { isOpen, isListed = isOpen, hasRecords = isListed } = ACCOUNTS[account];
  // Whoever has yet to agree to the terms of earn sees them first.
  const seesTerms = account === 'earn' && features.needsEarnConsent;
  return hasRecords(features) !== false || (!seesTerms && holdsMoney(account, totals));
}

/** The records that the user can have, as far as anybody knows. */
export function useRecordChoices(): readonly RecordKind[] {
  const features = useAccountFeatures();
  const { data: totals } = useAccountTotals();
  return kinds.filter((kind) => hasRecordPage(kind) && isOffered(kind, features, totals));
}
