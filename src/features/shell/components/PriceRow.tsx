import {
  type MarketType,
  pricePrecisionOf,
  useSymbolIcon,
  useSymbolName,
  useTicker,
} from '@/data/markets';
import { formatCompact, formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';

interface PriceRowProps {
  readonly market: MarketType;
  readonly symbol: string;
  readonly onClick: () => void;
}

/** One symbol and what it costs at this moment. */
export function PriceRow({ market, symbol, onClick }: PriceRowProps) {
  const { base, quote } = useSymbolName(market, symbol);
  const icon = useSymbolIcon(market, symbol);
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const turnover = useTicker(market, symbol, (ticker) => ticker?.amount);
  return (
    <PressableSurface
      onClick={onClick}
      className="flex h-15 w-full items-center gap-3 px-4 text-start"
    >
      <img src={icon} alt="" loading="lazy" className="size-8 rounded-full bg-fill" />
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-14">
          {base}
          <span className="font-normal text-12 text-tertiary">/{quote}</span>
        </span>
        <span className="mt-0.5 block text-12 text-tertiary tabular-nums" dir="ltr">
          {turnover === undefined ? '--' : formatCompact(turnover, 2)}
        </span>
      </span>
      <span className="font-semibold text-14 tabular-nums" dir="ltr" data-price={price}>
        {price === undefined ? '--' : formatDecimal(price, pricePrecisionOf(market, symbol))}
      </span>
      <Change market={market} symbol={symbol} />
    </PressableSurface>
  );
}

function Change({ market, symbol }: Pick<PriceRowProps, 'market' | 'symbol'>) {
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  return (
    <span
      dir="ltr"
      className={`w-19 rounded-md bg-current/12 py-1.5 text-center font-semibold text-12 tabular-nums ${priceChangeColour(change) ?? 'text-tertiary'}`}
    >
      {change === undefined ? '--' : `${prefixPlusSign(formatDecimal(change, 2))}%`}
    </span>
  );
}
