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
  // Users who haven't agreed to the risks of earn products yet must do so before they see records.
  const mustConsent = account === 'earn' && features.needsEarnConsent;
  return hasRecords(features) !== false || (!mustConsent && holdsMoney(account, totals));
}

/**
 * Returns the kinds of records that the user may have. Includes those for which this is still
 * unknown.
 */
export function useRecordChoices(): readonly RecordKind[] {
  const features = useAccountFeatures();
  const { data: totals } = useAccountTotals();
  return kinds.filter((kind) => hasRecordPage(kind) && isOffered(kind, features, totals));
}
