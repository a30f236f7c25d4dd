/*
 * Shows the large price of a symbol with its fiat value and change, beside the 24-hour figures.
 * Spot symbols always show the latest price. Contracts read the stored `priceKind`, show that
 * price large and the other one small, and get a menu above to swap them. The menu only writes the
 * setting; the prices follow because they read the same setting.
 */
import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { type SymbolRef, useFullTicker } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { useFiatPrice, usePricePrecision } from '@/views/markets';
import { type PriceKind, priceKind } from '../settings/priceKind';
import { DayFigures } from './DayFigures';

/** Price of a symbol, next to its figures for the last 24 hours. */
export const PriceHeader = (symbolRef: SymbolRef) => (
  <header className="flex items-start justify-between gap-3 px-4 pt-1 pb-3">
    {symbolRef.market === 'spot' ? (
      <Prices {...symbolRef} kind="latest" />
    ) : (
      <ContractPrices {...symbolRef} />
    )}
    <DayFigures {...symbolRef} />
  </header>
);

/**
 * Returns a smaller font size for long prices. They must not be cut off, because the last digits
 * matter most.
 */
function priceSizeClass(price: string | undefined, decimals: number | undefined): string {
  // Measures the formatted text, since that is what takes up the space. Up to 9 characters get the
  // largest size, 10 the next, 11 to 13 the third, and 14 or more the smallest: a text of 12
  // characters gets `text-20`.
  const { length } = formatDecimal(price, decimals);
  if (length > 13) return 'text-16';
  return length > 10 ? 'text-20' : length > 9 ? 'text-24' : 'text-28';
}

/** Shows the chosen price, and below it the other one in a smaller font. */
function ContractPrices(symbolRef: SymbolRef) {
  const t = useText();
  const kind = useStoredSetting(priceKind);
  // With "mark" chosen, the latest price goes below, and the other way round, so both are on
  // screen whatever the choice.
  const other = kind === 'mark' ? 'latest' : 'mark';
  return (
    <Prices {...symbolRef} kind={kind} above={<PriceKindSelector />}>
      <p className="flex text-11 text-tertiary">
        <ShrinkText>
          {t(other === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice')}{' '}
          <PriceText
            price={usePrice(symbolRef, other)}
            decimals={usePricePrecision(symbolRef.market, symbolRef.symbol)}
            className="text-secondary"
          />
        </ShrinkText>
      </p>
    </Prices>
  );
}

/**
 * Selects one price from the ticker: `signPrice` for "mark", `close` for "latest". It is undefined
 * while there is no ticker. As a hook, it has to be called unconditionally.
 */
const usePrice = ({ market, symbol }: SymbolRef, kind: PriceKind) =>
  useFullTicker(market, symbol, (ticker) => (kind === 'mark' ? ticker?.signPrice : ticker?.close));

interface PricesProps extends SymbolRef {
  readonly kind: PriceKind;
  /**
   * Slots around the price, filled only for contracts: the menu goes above, the second price goes
   * below as children.
   */
  readonly above?: ReactNode;
  readonly children?: ReactNode;
}

/**
 * Lays out one price block for both markets. It knows nothing of the stored setting; the caller
 * decides on `kind`.
 */
function Prices({ kind, above, children, ...symbolRef }: PricesProps) {
  const { market, symbol } = symbolRef;
  const price = usePrice(symbolRef, kind);
  // Read from the same field for either kind, so colour and percentage stay the same when the user
  // changes between mark and latest price.
  const rate = useFullTicker(market, symbol, (ticker) => ticker?.rose);
  const decimals = usePricePrecision(market, symbol);
  return (
    <div className="min-w-min flex-1 space-y-0.5">
      {above}
      <PriceText
        price={price}
        decimals={decimals}
        className={`block w-fit whitespace-nowrap font-bold ${priceSizeClass(price, decimals)} ${priceChangeColour(rate) ?? ''}`}
      />
      <p className="flex flex-wrap items-baseline gap-x-2 text-12">
        <span dir="ltr" className="whitespace-nowrap text-secondary tabular-nums">
          {useFiatPrice(symbolRef, price)}
        </span>
        <PriceChangeText rate={rate} className="font-medium" />
      </p>
      {children}
    </div>
  );
}

/**
 * The order here is the order of the menu entries.
 */
const KINDS: readonly PriceKind[] = ['latest', 'mark'];

/**
 * Menu to choose between latest price and mark price. Applies to the price and the candles of all
 * contracts.
 */
function PriceKindSelector() {
  const t = useText();
  const selected = useStoredSetting(priceKind);
  // Names both the button and the entries, so the button always reads like the selected entry.
  const labelOf = (kind: PriceKind) =>
    t(kind === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice');
  return (
    <PopupMenu
      align="start"
      trigger={
        <PressableSurface className="touch-target flex items-center gap-0.5 rounded text-12 text-secondary">
          {labelOf(selected)}
          <Icon icon={ChevronDown} size={14} />
        </PressableSurface>
      }
      entries={KINDS.map((kind) => ({
        label: labelOf(kind),
        selected: kind === selected,
        // Writes the shared setting and keeps no local state. `ContractPrices` reads it too, so
        // its large and small prices change places.
        onSelect: () => priceKind.set(kind),
      }))}
    />
  );
}
