import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { findCoin, useCoin } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { sentAmount, TRANSFER_DECIMALS } from '@/lib/transfers';
import { retargetPage } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { showToast } from '@/ui-kit/Toast/showToast';
import { useSendTransfer } from '@/views/transfers';
import type { TransferAccounts } from '../useTransferAccounts';
import { AccountPair } from './AccountPair';
import { type TransferRoad, withoutClosedFutures } from './road';
import { Transferable } from './Transferable';

interface TransferFormProps {
  accounts: TransferAccounts;
  first: TransferRoad;
}

export function TransferForm({ accounts, first }: TransferFormProps) {
  const t = useText();
  const [road, setRoad] = useState(() => withoutClosedFutures(first, accounts));
  const [typed, setTyped] = useState('');
  /** Whoever wants all gets what is there, as soon as it is known and however prices move. */
  const [isAll, setAll] = useState(false);
  const { send, isSending } = useSendTransfer();

  const { from, to } = road;
  const coins = accounts.coinsFor(from, to);
  const coin = coins?.includes(road.coin) ? road.coin : (coins?.[0] ?? road.coin);
  const info = useCoin(coin);
  const unit = info?.showName || coin;
  // Whether the other account takes the coin has to be known: what it can't hold never comes back.
  const most = coins?.includes(coin) ? accounts.transferable(from, coin) : null;
  const amount = isAll && most ? sentAmount(most, from).toFixed() : typed;
  const wanted = toDecimalOrZero(amount);
  const isTooMuch = most !== null && wanted.gt(most);
  const isUnknown = most === null && coins?.length !== 0;
  const isLate = useLasts(isUnknown && (isAll || wanted.gt(0)));
  const canSend = most !== null && wanted.gt(0) && !isTooMuch;

  const type = (next: string) => {
    setTyped(next);
    setAll(false);
  };
  /** An amount was meant for the road on which it was typed. */
  const take = (change: Partial<TransferRoad>) => {
    const next = { ...road, ...change };
    setRoad(next);
    // A reload comes back to it.
    retargetPage('/dwTransferScreen', {
      fromAccount: next.from,
      toAccount: next.to,
      coin: next.coin,
    });
    type('');
  };
  async function changeCoin() {
    if (!coins?.length) return showToast(t('common_noData'), 'warning');
    const index = await chooseOption({
      title: t('assets_selectCurrency'),
      options: coins.map((name) => ({
        label: findCoin(name)?.showName || name,
        leading: <CoinIcon coin={name} source={findCoin(name)?.icon} size={24} />,
      })),
      selected: coins.indexOf(coin),
    });
    const next = index === undefined ? undefined : coins[index];
    if (next) take({ coin: next });
  }
  async function confirm() {
    if (await send({ from, to, coin, amount, isAll })) type('');
  }

  return (
    <>
      <PullToRefresh onRefresh={useReloadShown()}>
        <div className="flex flex-col gap-4 px-4 pt-2">
          <AccountPair accounts={accounts} road={{ from, to, coin }} onChange={take} />
          <PressableSurface
            aria-haspopup="dialog"
            onClick={changeCoin}
            className="flex h-14 items-center gap-3 rounded-xl bg-surface px-4 text-start"
          >
            <CoinIcon coin={coin} source={info?.icon} size={28} />
            <span className="flex-1 font-bold text-16">{unit}</span>
            <Icon icon={ChevronRight} size={18} className="text-tertiary" />
          </PressableSurface>
          <div className="flex flex-col gap-2">
            <AmountField
              label={t('assets_transferAmount')}
              placeholder={t('assets_transferPleaseInputAmount')}
              value={amount}
              onChange={type}
              decimals={TRANSFER_DECIMALS}
              unit={unit}
              action={{
                label: t('assets_transferAll'),
                onClick: () => {
                  type('');
                  setAll(true);
                },
              }}
              error={
                isTooMuch
                  ? t('assets_balanceInsufficient')
                  : isLate
                    ? t('common_networkError')
                    : undefined
              }
            />
            <Transferable
              amount={most && `${formatDecimal(sentAmount(most, from), undefined)} ${unit}`}
              bonus={from === 'futures' ? accounts.bonus : null}
            />
          </div>
          <section className="text-12 text-secondary">
            <h2 className="pb-1 font-medium text-primary">{t('assets_transferTips')}</h2>
            <p>
              {t(
                from === 'earn' || to === 'earn'
                  ? 'assets_transferTipsContent'
                  : 'assets_transferTipsContentNormal',
              )}
            </p>
          </section>
        </div>
      </PullToRefresh>
      <footer className="shrink-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button
          label={t('assets_confirm')}
          loading={isSending}
          onClick={canSend ? confirm : undefined}
        />
      </footer>
    </>
  );
}
