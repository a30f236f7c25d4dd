import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { type SymbolRef, useFullTicker } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { PriceChangeText } from '@/ui-kit/Change/PriceChangeText';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { useFiatPrice, usePricePrecision } from '@/views/markets';
import { type PriceKind, priceKind } from '../settings/priceKind';
import { DayFigures } from './DayFigures';

/** Price of a symbol, next to its figures for the last 24 hours. */
export const PriceHeader = (listed: SymbolRef) => (
  <header className="flex items-start justify-between gap-3 px-4 pt-1 pb-3">
    {listed.market === 'spot' ? (
      <Prices {...listed} kind="latest" />
    ) : (
      <ContractPrices {...listed} />
    )}
    <DayFigures {...listed} />
  </header>
);

/**
 * Returns a smaller font size for long prices. They must not be cut off, because the last digits
 * matter most.
 */
function priceSize(price: string | undefined, places: number | undefined): string {
  const { length } = formatDecimal(price, places);
  if (length > 13) return 'text-16';
  return length > 10 ? 'text-20' : length > 9 ? 'text-24' : 'text-28';
}

/** Shows the chosen price, and below it the other one in a smaller font. */
function ContractPrices(listed: SymbolRef) {
  const t = useText();
  const kind = useStoredSetting(priceKind);
  const other = kind === 'mark' ? 'latest' : 'mark';
  return (
    <Prices {...listed} kind={kind} above={<PriceKindSelector />}>
      <p className="flex text-11 text-tertiary">
        <ShrinkText>
          {t(other === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice')}{' '}
          <PriceText
            price={usePrice(listed, other)}
            decimals={usePricePrecision(listed.market, listed.symbol)}
            className="text-secondary"
          />
        </ShrinkText>
      </p>
    </Prices>
  );
}

const usePrice = ({ market, symbol }: SymbolRef, kind: PriceKind) =>
  useFullTicker(market, symbol, (ticker) => (kind === 'mark' ? ticker?.signPrice : ticker?.close));

interface PricesProps extends SymbolRef {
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
        decimals={places}
        className={`block w-fit whitespace-nowrap font-bold ${priceSize(price, places)} ${priceChangeColour(rate) ?? ''}`}
      />
      <p className="flex flex-wrap items-baseline gap-x-2 text-12">
        <span dir="ltr" className="whitespace-nowrap text-secondary tabular-nums">
          {useFiatPrice(listed, price)}
        </span>
        <PriceChangeText rate={rate} className="font-medium" />
      </p>
      {children}
    </div>
  );
}

const KINDS: readonly PriceKind[] = ['latest', 'mark'];

/**
 * Menu to choose between latest price and mark price. Applies to the price and the candles of all
 * contracts.
 */
function PriceKindSelector() {
  const t = useText();
  const present = useStoredSetting(priceKind);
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
