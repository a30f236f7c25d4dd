import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { type Listed, useFullTicker } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { usePricePrecision, usePriceWorth } from '@/views/markets';
import { type PriceKind, priceKind } from '../settings/priceKind';
import { DayFigures } from './DayFigures';

/** The price of a symbol and what it did in the last 24 hours. */
export const PriceHeader = (listed: Listed) => (
  <header className="flex items-start justify-between gap-3 px-4 pt-1 pb-3">
    {listed.market === 'spot' ? (
      <Prices {...listed} kind="latest" />
    ) : (
      <ContractPrices {...listed} />
    )}
    <DayFigures {...listed} />
  </header>
);

/** The last digits are those that matter: a long price is written smaller, never cut. */
function priceSize(price: string | undefined, places: number | undefined): string {
  const { length } = formatDecimal(price, places);
  if (length > 13) return 'text-16';
  return length > 10 ? 'text-20' : length > 9 ? 'text-24' : 'text-28';
}

/** The price that wasn't chosen stands below, smaller. */
function ContractPrices(listed: Listed) {
  const t = useText();
  const kind = useChoice(priceKind);
  const other = kind === 'mark' ? 'latest' : 'mark';
  return (
    <Prices {...listed} kind={kind} above={<PriceKindSelector />}>
      <p className="flex text-11 text-tertiary">
        <ShrinkText>
          {t(other === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice')}{' '}
          <PriceText
            price={usePrice(listed, other)}
            places={usePricePrecision(listed.market, listed.symbol)}
            className="text-secondary"
          />
        </ShrinkText>
      </p>
    </Prices>
  );
}

const usePrice = ({ market, symbol }: Listed, kind: PriceKind) =>
  useFullTicker(market, symbol, (ticker) => (kind === 'mark' ? ticker?.signPrice : ticker?.close));

interface PricesProps extends Listed {
  readonly kind: PriceKind;
  readonly above?: ReactNode;
  readonly children?: ReactNode;
}

function Prices({ kind, above, children, ...listed }: PricesProps) {
  const { market, symbol } = listed;
  const price = usePrice(listed, kind);
  const rate = useFullTicker(market, symbol, (ticker) => ticker?.rose);
  const places = usePricePrecision(market, symbol);
  return (
    <div className="min-w-min flex-1 space-y-0.5">
      {above}
      <PriceText
        price={price}
        places={places}
        className={`block w-fit whitespace-nowrap font-bold ${priceSize(price, places)} ${priceChangeColour(rate) ?? ''}`}
      />
      <p className="flex flex-wrap items-baseline gap-x-2 text-12">
        <span dir="ltr" className="whitespace-nowrap text-secondary tabular-nums">
          {usePriceWorth(listed, price)}
        </span>
        <ChangeText rate={rate} className="font-medium" />
      </p>
      {children}
    </div>
  );
}

const KINDS: readonly PriceKind[] = ['latest', 'mark'];

/** Holds for the price and the candles of every contract. */
function PriceKindSelector() {
  const t = useText();
  const present = useChoice(priceKind);
  const name = (kind: PriceKind) =>
    t(kind === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice');
  return (
    <PopupMenu
      align="start"
      trigger={
        <PressableSurface className="touch-target flex items-center gap-0.5 rounded text-12 text-secondary">
          {name(present)}
          <Icon icon={ChevronDown} size={14} />
        </PressableSurface>
      }
      entries={KINDS.map((kind) => ({
        label: name(kind),
        selected: kind === present,
        onSelect: () => priceKind.set(kind),
      }))}
    />
  );
}
