import { type MarketType, turnoverOf, useFullTicker, useSymbolName } from '@/data/markets';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { DropdownTitleButton } from '@/ui-kit/DropdownTitleButton/DropdownTitleButton';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { usePricePrecision } from '@/views/market';

interface MarketFiguresProps {
  readonly market: MarketType;
  readonly symbol: string;
  readonly onChange: () => Promise<unknown>;
}

/** The last 24 hours of a symbol. */
export function MarketFigures({ market, symbol, onChange }: MarketFiguresProps) {
  const t = useText();
  const { base, quote } = useSymbolName(market, symbol);
  const places = usePricePrecision(market, symbol);
  const price = useFullTicker(market, symbol, (ticker) => ticker?.close);
  const change = useFullTicker(market, symbol, (ticker) => ticker?.rose);
  const high = useFullTicker(market, symbol, (ticker) => ticker?.high);
  const low = useFullTicker(market, symbol, (ticker) => ticker?.low);
  const turnover = useFullTicker(
    market,
    symbol,
    (ticker) => ticker && turnoverOf({ market, symbol }, ticker),
  );
  return (
    <header className="mb-2 border-b px-4 pt-3 pb-4">
      <DropdownTitleButton title={`${base}/${quote}`} onClick={onChange} />
      <p className="mt-2 flex items-baseline gap-2" dir="ltr">
        <PriceText price={price} places={places} className="font-bold text-32" />
        <ChangeText rate={change} className="font-medium text-14" />
      </p>
      <div className="mt-3">
        <FigureGrid
          figures={[
            { label: t('shell_high24h'), value: high && formatDecimal(high, places) },
            { label: t('shell_low24h'), value: low && formatDecimal(low, places) },
            {
              label: `${t('shell_turnover24h')} (${quote})`,
              value: turnover && formatCompact(turnover),
            },
          ]}
        />
      </div>
    </header>
  );
}
