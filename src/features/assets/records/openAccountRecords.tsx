import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { hasRecordPage, RECORD_GROUPS, RECORD_KINDS, type RecordGroup } from '@/views/records';
import { useRecordChoices } from './useRecordChoices';

/** Each list of records has its own URL, so that links and reloads can open it. */
function openRecordList(account: AccountKind, group: RecordGroup) {
  const { orders: ordersPage } = ACCOUNTS[account];
  if (group === 'transactions') push('/assetsTransaction', { type: account });
  else if (ordersPage && (account !== 'futures' || checkFuturesAccountOpen())) push(ordersPage);
}

const groupsOf = (account: AccountKind) =>
  (['orders', 'transactions'] as const).filter((group) =>
    group === 'orders' ? ACCOUNTS[account].orders : hasRecordPage(`${account}Transactions`),
  );

/** Lets the user choose between the orders and the transactions of an account, and opens them. */
export async function openAccountRecords(
  account: AccountKind,
  { showsAccounts = false } = {},
): Promise<void> {
  if (!isSignedIn(currentSession())) return void push('/login');
  const group = await openSheet<RecordGroup>({
    title: l10nTranslate('assets_historyRecordSelectorTitle'),
    content: (close) => (
      <div className="space-y-3 pt-1">
        {groupsOf(account).map((group) => (
          <RecordEntry
            key={group}
            group={group}
            showsAccounts={showsAccounts}
            onClick={() => close(group)}
          />
        ))}
      </div>
    ),
  });
  if (group) openRecordList(account, group);
}

interface RecordEntryProps {
  readonly group: RecordGroup;
  /** Whether to name the accounts that have such records. */
  readonly showsAccounts: boolean;
  readonly onClick: () => void;
}

function RecordEntry({ group, showsAccounts, onClick }: RecordEntryProps) {
  const t = useText();
  const accounts = useRecordChoices()
    .filter((kind) => RECORD_KINDS[kind].group === group)
    .map((kind) => t(RECORD_KINDS[kind].label));
  return (
    <PressableSurface
      onClick={onClick}
      className="flex min-h-14 w-full items-center gap-3 rounded-xl border px-4 py-3 text-start"
    >
      <span className="min-w-0 flex-1">
        <span className="block font-medium text-16">{t(RECORD_GROUPS[group])}</span>
        {showsAccounts && accounts.length > 0 && (
          <span className="mt-1 block text-12 text-secondary">
            {accounts.join(t('assets_listSeparator'))}
          </span>
        )}
      </span>
      <EndArrow size={20} className="text-tertiary" />
    </PressableSurface>
  );
}
