import {
  type MarketType,
  pricePrecisionOf,
  turnoverOf,
  useSymbolIcon,
  useSymbolName,
  useTicker,
} from '@/data/markets';
import { formatCompact } from '@/lib/numbers';
import { ChangeChip } from '@/ui-kit/Change/ChangeChip';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceColumn } from '@/ui-kit/Price/PriceColumn';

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
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const turnover = useTicker(
    market,
    symbol,
    (ticker) => ticker && turnoverOf({ market, symbol }, ticker),
  );
  return (
    <PressableSurface
      onClick={onClick}
      className="flex h-15 w-full items-center gap-3 px-4 text-start"
    >
      <CoinIcon coin={base} source={icon} size={32} />
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-14">
          {base}
          <span className="font-normal text-12 text-tertiary">/{quote}</span>
        </span>
        <span className="mt-0.5 block text-12 text-tertiary tabular-nums" dir="ltr">
          {turnover ? formatCompact(turnover) : '--'}
        </span>
      </span>
      <PriceColumn price={price} places={pricePrecisionOf(market, symbol)} />
      <ChangeChip rate={change} />
    </PressableSurface>
  );
}
