import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { hasRecordPage, RECORD_GROUPS, RECORD_KINDS, type RecordGroup } from '@/views/records';
import { useRecordChoices } from './recordChoices';

/** Each list of records has its own address, so that links and reloads can open it. */
function openRecords(account: AccountKind, group: RecordGroup) {
  const { orders } = ACCOUNTS[account];
  if (group === 'transactions') push('/assetsTransaction', { type: account });
  else if (orders && (account !== 'futures' || checkFuturesAccountOpen())) push(orders);
}

const groupsOf = (account: AccountKind) =>
  (['orders', 'transactions'] as const).filter((group) =>
    group === 'orders' ? ACCOUNTS[account].orders : hasRecordPage(`${account}Transactions`),
  );

/** Lets the user choose between the orders and the transactions of an account, and opens them. */
export async function openAccountRecords(
  account: AccountKind,
  { isDetailed = false } = {},
): Promise<void> {
  if (!isSignedIn(currentSession())) return void push('/login');
  const group = await openSheet<RecordGroup>({
    title: l10nTranslate('assets_historyRecordSelectorTitle'),
    content: (close) => (
      <div className="space-y-3 pt-1">
        {groupsOf(account).map((one) => (
          <RecordEntry key={one} group={one} isDetailed={isDetailed} onClick={() => close(one)} />
        ))}
      </div>
    ),
  });
  if (group) openRecords(account, group);
}

interface RecordEntryProps {
  readonly group: RecordGroup;
  readonly isDetailed: boolean;
  readonly onClick: () => void;
}

function RecordEntry({ group, isDetailed, onClick }: RecordEntryProps) {
  const t = useText();
  const accounts = useRecordChoices()
    .filter((one) => RECORD_KINDS[one].group === group)
    .map((one) => t(RECORD_KINDS[one].label));
  return (
    <PressableSurface
      onClick={onClick}
      className="flex min-h-14 w-full items-center gap-3 rounded-xl border px-4 py-3 text-start"
    >
      <span className="min-w-0 flex-1">
        <span className="block font-medium text-16">{t(RECORD_GROUPS[group])}</span>
        {isDetailed && accounts.length > 0 && (
          <span className="mt-1 block text-12 text-secondary">
            {accounts.join(t('assets_listSeparator'))}
          </span>
        )}
      </span>
      <EndArrow size={20} className="text-tertiary" />
    </PressableSurface>
  );
}
