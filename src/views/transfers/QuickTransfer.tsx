import { useQuery } from '@tanstack/react-query';
import { ArrowDown, ChartCandlestick, Wallet } from 'lucide-react';
import { useState } from 'react';
import { transferableAmount, useCoinBalance, useFuturesAssets } from '@/data/assets/accounts';
import { useCoinLabel } from '@/data/assets/display';
import { activeBonusQuery } from '@/data/futures/orders';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { roundTransferAmount, TRANSFER_DECIMALS } from '@/lib/transfers';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { useValueAtTap } from '@/ui-kit/LoadingOverlay/useValueAtTap';
import { useSendTransfer } from './useSendTransfer';

export interface QuickTransferOptions {
  readonly coin: string;
  /** Amount that can be moved out of the futures account. */
  readonly transferable: string;
  readonly spotAvailable: string;
}

interface QuickTransferProps extends QuickTransferOptions {
  /** Called when the transfer has gone through. */
  readonly onDone: () => void;
}

/**
 * Returns the current balances, as one transfer may follow another. Until they are loaded, returns
 * the balances that the caller has passed.
 */
function useCurrentBalances({ coin, transferable, spotAvailable }: QuickTransferOptions) {
  const { data: futures } = useFuturesAssets();
  const { data: bonus } = useQuery(activeBonusQuery);
  return {
    transferable:
      transferableAmount('futures', coin, { futures, bonus })?.toString() ?? transferable,
    spotAvailable: useCoinBalance(coin)?.normalBalance ?? spotAvailable,
  };
}

/** Form that moves a coin from the futures account to the spot account, where an order needs it. */
export function QuickTransfer({ onDone, ...options }: QuickTransferProps) {
  const { coin } = options;
  const { transferable, spotAvailable } = useCurrentBalances(options);
  const t = useText();
  /** Null for the whole balance, which changes with the prices of open positions. */
  const [typed, setTyped] = useState<string | null>('');
  const { send, isSending } = useSendTransfer(() => setTyped(''));
  const maxAmount = roundTransferAmount(transferable, 'futures').toFixed();
  const amount = typed ?? maxAmount;
  const parsedAmount = toDecimalOrZero(amount);
  const isTooMuch = parsedAmount.gt(toDecimalOrZero(transferable));
  const displayed = useValueAtTap({ amount, isTooMuch });

  async function confirm() {
    const isAll = amount === maxAmount;
    if (await send({ from: 'futures', to: 'spot', coin, amount, isAll })) onDone();
  }

  return (
    <div className="flex flex-col gap-3 pb-4">
      <div className="flex items-center gap-2 text-14">
        <Icon icon={ChartCandlestick} size={18} className="text-accent" />
        <span className="flex-1 font-medium">{t('assets_futures')}</span>
        <span className="text-12 text-secondary tabular-nums">
          {t('assets_transferable')} <bdi>{formatDecimal(transferable, TRANSFER_DECIMALS)}</bdi>
        </span>
      </div>
      <AmountField
        aria-label={t('assets_inputMoney')}
        placeholder={t('assets_inputMoney')}
        value={displayed.amount}
        onChange={setTyped}
        decimals={TRANSFER_DECIMALS}
        unit={useCoinLabel(coin)}
        action={{ label: t('assets_max'), onClick: () => setTyped(null) }}
        error={displayed.isTooMuch ? t('assets_insufficientBalance1') : undefined}
      />
      <Icon icon={ArrowDown} size={20} className="self-center text-secondary" />
      <div className="flex items-center gap-2 rounded-xl bg-fill p-3 text-14">
        <Icon icon={Wallet} size={18} className="text-accent" />
        <span className="flex-1 font-medium">{t('assets_spot')}</span>
        <span dir="ltr" className="wrap-anywhere text-end text-16 tabular-nums">
          {formatDecimal(spotAvailable, TRANSFER_DECIMALS, { trimZeros: true })}
          <span className="text-rise">
            {' '}
            +{formatDecimal(displayed.amount, TRANSFER_DECIMALS, { trimZeros: true })}
          </span>
        </span>
      </div>
      <p className="text-12 text-warning">{t('assets_transferTips2')}</p>
      <Button
        label={t('assets_confirm')}
        loading={isSending}
        onClick={isTooMuch || parsedAmount.isZero() ? undefined : confirm}
      />
    </div>
  );
}
