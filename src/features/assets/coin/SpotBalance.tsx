/*
 * Loads a coin's spot balance and shows its total with the approximate worth, then the available
 * and unavailable amounts. `SpotBalance` handles loading and hands the result to `Balance`, which
 * formats and masks it. If part of the balance is unavailable, its label opens a sheet where
 * `UnavailableParts` runs a second query for the breakdown.
 */
import { useQuery } from '@tanstack/react-query';
import { formatBalance, useAmountMask, useCoinLabel, useFiatValue } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatAmountWithScale } from '@/lib/numbers';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { CardSkeleton } from '@/ui-kit/Skeleton/CardSkeleton';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { CoinTotal } from './CoinTotal';
import { coinQueries } from './coinQueries';

/** Balance of a coin in the spot account: total, available and unavailable. */
export const SpotBalance = ({ coin }: { readonly coin: string }) => (
  <LoadState compact of={useQuery(coinQueries.spot(coin))} loading={<CardSkeleton />}>
    {(balance) => <Balance coin={coin} {...balance} />}
  </LoadState>
);

/**
 * The amounts are decimal text in units of the coin, except `totalBalanceUsdV2`, which is treated
 * as USDT.
 */
interface BalanceProps {
  readonly coin: string;
  readonly totalBalanceV2: string | null;
  readonly normalBalanceV2: string | null;
  readonly unavailableBalance: string | null;
  readonly totalBalanceUsdV2: string | null;
}

function Balance({ coin, ...balance }: BalanceProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  // Falls back to 2 decimals while the coin isn't known.
  const decimals = useCoin(coin)?.showPrecision ?? 2;
  const worth = useFiatValue(balance.totalBalanceUsdV2, 'USDT', 2);
  // Formats first and masks last, so each amount in this section follows the setting for hidden
  // amounts.
  const amount = (value: string | null) => maskAmount(formatBalance(value, decimals));

  const explainAvailable = () =>
    showTip({
      title: t('assets_available'),
      message: t('assets_detailsAvailableContent'),
      confirmText: t('assets_gotIt'),
    });
  const explainUnavailable = () =>
    openSheet({
      title: t('assets_unavailableDialogTitle'),
      // The breakdown is requested only when the sheet renders this. It gets the same `decimals`,
      // so its parts match the precision of the amount on the page.
      content: () => <UnavailableParts coin={coin} decimals={decimals} />,
    });
  // A missing balance counts as zero, and then the label is plain text, because there would be
  // nothing to break down.
  const hasUnavailable = toDecimalOrZero(balance.unavailableBalance).gt(0);
  return (
    <section className="space-y-3 px-4 pt-3 pb-5">
      <CoinTotal
        label={t('assets_spotDetailsAccountBalance')}
        amount={amount(balance.totalBalanceV2)}
        coin={coin}
        worth={maskAmount(`≈ ${worth}`)}
      />
      <LabelledValue
        label={
          <DottedUnderlineText onClick={explainAvailable}>
            {t('assets_available')}
          </DottedUnderlineText>
        }
        value={amount(balance.normalBalanceV2)}
      />
      <LabelledValue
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
  readonly decimals: number;
}

/**
 * Lists the parts in the order received. A null amount becomes "--", and the unit stays outside
 * the mask, so it remains readable when amounts are hidden. The row key joins `type` and
 * `typeDesc`, so parts of the same type stay distinct if their descriptions differ.
 */
function UnavailableParts({ coin, decimals }: UnavailablePartsProps) {
  const maskAmount = useAmountMask();
  const unit = useCoinLabel(coin);
  return (
    <LoadState compact of={useQuery(coinQueries.unavailable(coin))}>
      {(parts) => (
        <div className="space-y-3">
          {parts.map(({ type, typeDesc, amount }) => (
            <LabelledValue
              key={type + typeDesc}
              label={typeDesc}
              value={`${maskAmount(amount === null ? '--' : formatAmountWithScale(amount, decimals))} ${unit}`}
            />
          ))}
        </div>
      )}
    </LoadState>
  );
}
