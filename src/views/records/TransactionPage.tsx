/*
 * Shows a single transaction on a full page and keeps it current. The details come in as a screen
 * parameter, and a later version, from a cancellation or a periodic reload, is held in local state
 * and takes precedence. Each version carries its own `cancel` and `reload`, so the version on
 * display also decides whether there is a cancel button and whether polling goes on. The rows
 * below the header are plain data whose flags select masking, a coin icon or a copy button.
 */
import {
  Ban,
  CircleAlert,
  CircleCheck,
  CircleHelp,
  CircleX,
  Clock,
  Copy,
  Headphones,
  type LucideIcon,
} from 'lucide-react';
import { useState } from 'react';
import { useAmountMask, useCoinLabel } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import type { FundStatus } from '@/data/records/funds';
import { openCustomerService } from '@/data/support';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import type { DetailRow, TransactionDetails } from './TransactionDetails';

/**
 * Typed as a complete record, so a status added to `FundStatus` doesn't compile until it has an
 * icon and a colour here.
 */
const STATUS_ICONS: Readonly<Record<FundStatus, readonly [LucideIcon, string]>> = {
  pending: [Clock, 'text-accent'],
  approved: [Clock, 'text-accent'],
  paying: [Clock, 'text-accent'],
  completed: [CircleCheck, 'text-success'],
  reject: [CircleX, 'text-danger'],
  paidFailed: [CircleX, 'text-danger'],
  canceled: [Ban, 'text-tertiary'],
  abnormal: [CircleAlert, 'text-warning'],
};

const UNKNOWN_STATUS_ICON = [CircleHelp, 'text-tertiary'] as const;

const RELOAD_INTERVAL_S = 3;

/** Details of one transaction, such as a deposit or a transfer. */
export function TransactionPage({
  details: initialDetails,
}: ScreenProps<'/assetsTransactionDetail'>) {
  const t = useText();
  const maskAmount = useAmountMask();
  const [updatedDetails, setUpdatedDetails] = useState<TransactionDetails | null>(null);
  // A newer version replaces the passed details as a whole, callbacks included. If the result of a
  // cancellation has no `cancel`, for example, the button disappears with it.
  const details = updatedDetails ?? initialDetails;
  const { status, statusText, amount, coin, rows, cancel } = details;
  const [icon, colour] = status ? STATUS_ICONS[status] : UNKNOWN_STATUS_ICON;
  // Null means that nothing was cancelled, so the page keeps its details and the button remains
  // for another try.
  const cancelTransaction = async () => {
    const next = await cancel?.();
    if (next) setUpdatedDetails(next);
  };
  // `updatedDetails` is the value from the render that created this function, while `current` is
  // the value when the response arrives. If a reload starts at null and a cancellation stores new
  // details meanwhile, the two differ and the response is dropped.
  const reload = async () => {
    const next = await details.reload?.();
    // Ignore the response if the transaction has been cancelled since the request: it's outdated.
    if (next) setUpdatedDetails((current) => (current === updatedDetails ? next : current));
  };
  // Paused while the details on display have no `reload`, so a version without it ends the
  // polling.
  useIntervalTask(RELOAD_INTERVAL_S, () => void reload(), {
    paused: !details.reload,
    waitsFirst: true,
  });
  // `useCoinLabel` is a hook called inside the JSX below, so that part must not become
  // conditional. The rows use their title as key, so titles must be unique within a transaction.
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_transactionDetail')}
          trailing={
            <IconButton icon={Headphones} label={t('home_service')} onClick={openCustomerService} />
          }
        />
      }
      footer={
        cancel && (
          <Button
            kind="outlined"
            label={t('assets_cancelTransaction')}
            onClick={cancelTransaction}
          />
        )
      }
    >
      <header className="flex flex-col items-center gap-3 border-b pt-6 pb-8">
        <Icon icon={icon} size={56} className={colour} />
        <p className="text-14 text-secondary">{statusText || '--'}</p>
        <p className="flex max-w-full items-baseline gap-1.5 tabular-nums">
          <ShrinkText className="font-bold text-28">
            <bdi>{maskAmount(amount || '--')}</bdi>
          </ShrinkText>
          <span className="shrink-0 text-14">{useCoinLabel(coin) || '--'}</span>
        </p>
      </header>
      <div className="space-y-4 py-6">
        {rows.map((row) => (
          <DetailLine key={row.title} {...row} />
        ))}
      </div>
    </PageFrame>
  );
}

/**
 * `isCoin` wins over `isAmount` if both are set. Amounts are the values that don't wrap. An empty
 * value gets no copy button, as there would be nothing to copy.
 */
function DetailLine({ title, value, isAmount, canBeCopied, isCoin }: DetailRow) {
  const t = useText();
  const maskAmount = useAmountMask();
  return (
    <LabelledValue
      wraps={!isAmount}
      label={t(title)}
      value={isCoin ? <CoinName coin={value} /> : isAmount ? maskAmount(value) : value}
      trailing={
        canBeCopied &&
        value !== '' && (
          <IconButton
            icon={Copy}
            size="small"
            label={t('assets_copy')}
            onClick={() => copyAndConfirm(value)}
            className="text-tertiary"
          />
        )
      }
    />
  );
}

/**
 * A component of its own, so that its hooks run just for rows with a coin; `DetailLine` couldn't
 * call them conditionally.
 */
function CoinName({ coin }: { readonly coin: string }) {
  const icon = useCoin(coin)?.icon;
  return (
    <span className="inline-flex items-center gap-1.5">
      <CoinIcon coin={coin} source={icon} size={16} />
      {useCoinLabel(coin)}
    </span>
  );
}
