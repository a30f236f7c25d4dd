/*
 * Draws a transaction as a list row and provides the placeholder rows for a list without data yet.
 * The texts arrive formatted; the row adds the coin's icon and name, masks the amount and picks
 * the tag's tone from the status. The row itself can be tapped if it has `onClick`, and an
 * optional action, with its icon and label looked up by kind, is a separate button on top of it.
 */
import { CircleX, PencilLine } from 'lucide-react';
import { useAmountMask, useCoinLabel } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import type { FundStatus } from '@/data/records/funds';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { Tag, type TagTone } from '@/ui-kit/Tag/Tag';

/** Transaction of any account, formatted for a list. */
export interface Transaction {
  /**
   * If empty, the row leaves out the icon.
   */
  readonly coin: string;
  /** Includes a plus or minus sign. */
  readonly amount: string;
  readonly time: string;
  readonly type: string;
  /** Null if the app doesn't know the status. */
  readonly status: FundStatus | null;
  /**
   * If empty, the row has no tag, even if `status` is known. With a text but a null status, the
   * tag is neutral.
   */
  readonly statusText: string;
}

interface TransactionRowProps extends Transaction {
  /** Button to cancel the transaction, or to correct the cost price of a deposit. */
  readonly action?: RowAction | null;
  /**
   * Without it the row's surface is disabled, but a button from `action` still works.
   */
  readonly onClick?: (() => void) | undefined;
}

/**
 * `kind` selects just the icon and label from `ACTIONS`; what happens on a tap is up to `run`.
 */
export interface RowAction {
  readonly kind: 'cancel' | 'cost';
  readonly run: () => void;
}

/**
 * Looked up by the `kind` of a `RowAction`, so each kind needs an entry. The labels are text keys,
 * translated when the row renders.
 */
const ACTIONS = {
  cancel: { icon: CircleX, label: 'assets_cancelTransaction' },
  cost: { icon: PencilLine, label: 'assets_transactionModifyCostPrice' },
};

/**
 * A new status needs an entry here as well as in the icons of `TransactionPage`.
 */
const TONES: Readonly<Record<FundStatus, TagTone>> = {
  pending: 'accent',
  approved: 'accent',
  paying: 'accent',
  completed: 'rise',
  reject: 'fall',
  paidFailed: 'fall',
  canceled: 'neutral',
  abnormal: 'warning',
};

/** Row with three lines: coin and amount, type and status, time. */
export function TransactionRow({ action, onClick, ...transaction }: TransactionRowProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const { coin, amount, time, type, status, statusText } = transaction;
  const icon = useCoin(coin)?.icon;
  const name = useCoinLabel(coin);
  // The action button is a sibling of the row's surface, not its child, so a tap on it doesn't
  // also call `onClick`. It is positioned over the bottom end corner, next to the time. The time
  // is always laid out left to right to keep its parts in order; as its start is then the left
  // edge, `rtl:text-end` moves it to the right edge in right-to-left layouts.
  return (
    <div className="relative border-b">
      <PressableSurface
        onClick={onClick}
        disabled={!onClick}
        className="block w-full space-y-1.5 px-4 py-3.5 text-start text-12 text-secondary"
      >
        <span className="flex items-center gap-1.5 text-14 text-primary">
          {coin && <CoinIcon coin={coin} source={icon} size={18} />}
          <span className="shrink-0 font-medium">{name || '--'}</span>
          <span className="flex min-w-0 flex-1 justify-end">
            <ShrinkText className="font-medium tabular-nums">
              <bdi>{maskAmount(amount || '--')}</bdi>
            </ShrinkText>
          </span>
        </span>
        <span className="flex items-center justify-between gap-3">
          <span className="min-w-0">{type || '--'}</span>
          {statusText && <Tag tone={status ? TONES[status] : 'neutral'}>{statusText}</Tag>}
        </span>
        <span dir="ltr" className="block text-start tabular-nums rtl:text-end">
          {time || '--'}
        </span>
      </PressableSurface>
      {action && (
        <PressableSurface
          onClick={action.run}
          className="touch-target absolute end-4 bottom-3 flex items-center gap-1 rounded text-12 text-accent"
        >
          <Icon icon={ACTIONS[action.kind].icon} size={13} />
          {t(ACTIONS[action.kind].label)}
        </PressableSurface>
      )}
    </div>
  );
}

/**
 * Six rows with three bars each, one for each line of a real row.
 */
export const TransactionSkeleton = () => (
  <Skeleton>
    {repeat(
      6,
      <div className="space-y-2 border-b px-4 py-4">
        <SkeletonBlock className="h-4 w-2/5" />
        <SkeletonBlock className="h-3.5 w-3/5" />
        <SkeletonBlock className="h-3 w-1/4" />
      </div>,
    )}
  </Skeleton>
);
