import { type MarketType, pricePrecisionOf, useFullTicker, useSymbolName } from '@/data/markets';
import { formatCompact, formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { useText } from '@/texts';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';

interface MarketFiguresProps {
  readonly market: MarketType;
  readonly symbol: string;
}

/** The last 24 hours of a symbol. */
export function MarketFigures({ market, symbol }: MarketFiguresProps) {
  const t = useText();
  const { base, quote } = useSymbolName(market, symbol);
  const places = pricePrecisionOf(market, symbol);
  const price = useFullTicker(market, symbol, (ticker) => ticker?.close);
  const change = useFullTicker(market, symbol, (ticker) => ticker?.rose);
  const high = useFullTicker(market, symbol, (ticker) => ticker?.high);
  const low = useFullTicker(market, symbol, (ticker) => ticker?.low);
  const volume = useFullTicker(market, symbol, (ticker) => ticker?.vol);
  const colour = priceChangeColour(change) ?? '';
  const figures = [
    [t('shell_high24h'), high && formatDecimal(high, places)],
    [t('shell_low24h'), low && formatDecimal(low, places)],
    [`${t('shell_volume24h')} (${base})`, volume && formatCompact(volume)],
  ];
  return (
    <header className="mb-2 border-b px-4 pt-3 pb-4">
      <h1 className="font-bold text-20">
        {base}
        <span className="text-tertiary">/{quote}</span>
      </h1>
      <div className="mt-2 flex items-end gap-4">
        <p className={`flex-1 font-bold text-32 tabular-nums ${colour}`} dir="ltr">
          {price ? formatDecimal(price, places) : '--'}
          <span className="ms-2 text-14">
            {change && `${prefixPlusSign(formatDecimal(change, 2))}%`}
          </span>
        </p>
      </div>
      <dl className="mt-3 grid grid-cols-3 gap-3">
        {figures.map(([name, value]) => (
          <div key={name}>
            <dt className="truncate text-10 text-tertiary">{name}</dt>
            <dd className="mt-0.5 font-medium text-12 tabular-nums" dir="ltr">
              {value || '--'}
            </dd>
          </div>
        ))}
      </dl>
    </header>
  );
}
