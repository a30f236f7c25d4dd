import { useQuery } from '@tanstack/react-query';
import { formatBalance, useAmountText, useCoinLabel, useWorth } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatAmountWithScale } from '@/lib/numbers';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { CardSkeleton } from '@/ui-kit/Skeleton/CardSkeleton';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { CoinTotal } from './CoinTotal';
import { coinQueries } from './coinQueries';

/** What there is of a coin in the spot account, and how much of it can be used. */
export const SpotBalance = ({ coin }: { readonly coin: string }) => (
  <LoadState compact of={useQuery(coinQueries.spot(coin))} loading={<CardSkeleton />}>
    {(balance) => <Balance coin={coin} {...balance} />}
  </LoadState>
);

interface BalanceProps {
  readonly coin: string;
  readonly totalBalanceV2: string | null;
  readonly normalBalanceV2: string | null;
  readonly unavailableBalance: string | null;
  readonly totalBalanceUsdV2: string | null;
}

function Balance({ coin, ...balance }: BalanceProps) {
  const t = useText();
  const hide = useAmountText();
  const places = useCoin(coin)?.showPrecision ?? 2;
  const worth = useWorth(balance.totalBalanceUsdV2, 'USDT', 2);
  const amount = (value: string | null) => hide(formatBalance(value, places));

  const explainAvailable = () =>
    showTip({
      title: t('assets_available'),
      message: t('assets_detailsAvailableContent'),
      confirmText: t('assets_gotIt'),
    });
  const explainUnavailable = () =>
    openSheet({
      title: t('assets_unavailableDialogTitle'),
      content: () => <UnavailableParts coin={coin} places={places} />,
    });
  const hasUnavailable = toDecimalOrZero(balance.unavailableBalance).gt(0);
  return (
    <section className="space-y-3 px-4 pt-3 pb-5">
      <CoinTotal
        label={t('assets_spotDetailsAccountBalance')}
        amount={amount(balance.totalBalanceV2)}
        coin={coin}
        worth={hide(`≈ ${worth}`)}
      />
      <LabelFigure
        label={
          <DottedUnderlineText onClick={explainAvailable}>
            {t('assets_available')}
          </DottedUnderlineText>
        }
        value={amount(balance.normalBalanceV2)}
      />
      <LabelFigure
        label={
          hasUnavailable ? (
            <DottedUnderlineText onClick={explainUnavailable}>
              {t('assets_unavailable')}
            </DottedUnderlineText>
          ) : (
            t('assets_unavailable')
          )
        }
        value={amount(balance.unavailableBalance)}
      />
    </section>
  );
}

interface UnavailablePartsProps {
  readonly coin: string;
  readonly places: number;
}

function UnavailableParts({ coin, places }: UnavailablePartsProps) {
  const hide = useAmountText();
  const unit = useCoinLabel(coin);
  return (
    <LoadState compact of={useQuery(coinQueries.unavailable(coin))}>
      {(parts) => (
        <div className="space-y-3">
          {parts.map(({ type, typeDesc, amount }) => (
            <LabelFigure
              key={type + typeDesc}
              label={typeDesc}
              value={`${hide(amount === null ? '--' : formatAmountWithScale(amount, places))} ${unit}`}
            />
          ))}
        </div>
      )}
    </LoadState>
  );
}
