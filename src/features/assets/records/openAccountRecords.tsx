import { ChevronRight } from 'lucide-react';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { RECORD_GROUPS, RECORD_KINDS, type RecordKind } from '@/views/records';
import { useRecordChoices } from './recordChoices';

/** Each with a page of its own, so that a link or a reload finds it. */
function openRecords(kind: RecordKind) {
  switch (kind) {
    case 'spotTransactions':
      return push('/assetsTransaction', { type: 'spot' });
    case 'futuresTransactions':
      return push('/assetsTransaction', { type: 'future' });
    case 'earnTransactions':
      return push('/assetsTransaction', { type: 'earn' });
    case 'spotOrders':
      return push('/spotOrderScreen');
    case 'futuresOrders':
      return checkFuturesAccountOpen() ? push('/futures/history') : undefined;
    case 'c2cOrders':
      return push('/buyCryptoOrderList');
  }
}

const RECORDS = {
  spot: ['spotOrders', 'spotTransactions'],
  futures: ['futuresOrders', 'futuresTransactions'],
} as const;

/** Asks which records of an account are wanted, and goes there. */
export async function openAccountRecords(
  account: 'spot' | 'futures',
  { isDetailed = false } = {},
): Promise<void> {
  if (!isSignedIn(currentSession())) return void push('/login');
  const kind = await openSheet<RecordKind>({
    title: l10nTranslate('assets_historyRecordSelectorTitle'),
    content: (close) => (
      <div className="space-y-3 pt-1">
        {RECORDS[account].map((one) => (
          <RecordEntry key={one} kind={one} isDetailed={isDetailed} onClick={() => close(one)} />
        ))}
      </div>
    ),
  });
  if (kind) openRecords(kind);
}

interface RecordEntryProps {
  readonly kind: RecordKind;
  readonly isDetailed: boolean;
  readonly onClick: () => void;
}

function RecordEntry({ kind, isDetailed, onClick }: RecordEntryProps) {
  const t = useText();
  const { group } = RECORD_KINDS[kind];
  const { choices } = useRecordChoices();
  const accounts = choices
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
      <Icon icon={ChevronRight} className="text-tertiary" />
    </PressableSurface>
  );
}
