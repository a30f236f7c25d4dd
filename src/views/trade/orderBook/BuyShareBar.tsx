import type { OrderBook } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { buyShare } from './buyShare';
import { useAnimatedTransform } from './useAnimatedTransform';
import { useThrottled } from './useThrottled';

const UPDATE_INTERVAL_MS = 200;

/** Rounds instead of truncating, because `100 - share` has floating-point errors. */
const percent = (share: number) => `${formatDecimal(share, 2, { mode: 'round' })}%`;

interface BuyShareBarProps {
  readonly book: OrderBook | undefined;
  /** Shows the letters B and S too, for a bar across the whole page. */
  readonly large?: boolean;
}

/** Compares the quantities of buy and sell orders in the order book. */
export function BuyShareBar({ book, large = false }: BuyShareBarProps) {
  const t = useText();
  const buy = useThrottled(buyShare(book), UPDATE_INTERVAL_MS);
  const Bar = large ? LargeBar : SmallBar;
  const [buyText, sellText] = book ? [percent(buy), percent(100 - buy)] : ['--', '--'];
  return (
    <div
      role="img"
      aria-label={`${t('trade_buy')} ${buyText}, ${t('trade_sell')} ${sellText}`}
      dir="ltr"
      className="w-full"
    >
      <Bar buy={buy} buyText={buyText} sellText={sellText} />
    </div>
  );
}

interface Shares {
  readonly buy: number;
  readonly buyText: string;
  readonly sellText: string;
}

const SmallBar = ({ buy, buyText, sellText }: Shares) => (
  <div className="flex h-3 items-center gap-0.75 font-bold text-8 tabular-nums">
    <span className="text-rise">{buyText}</span>
    <span className="flex h-1 flex-1 gap-[1.5px]">
      <span style={{ flexGrow: buy }} className="min-w-px rounded-l-xs bg-rise" />
      <span style={{ flexGrow: 100 - buy }} className="min-w-px rounded-r-xs bg-fall" />
    </span>
    <span className="text-fall">{sellText}</span>
  </div>
);

const LETTER =
  'grid size-4 shrink-0 place-items-center rounded text-white in-data-[vision=cvd]:text-black';

const LargeBar = ({ buy, buyText, sellText }: Shares) => (
  <div className="@container relative flex h-4 items-center gap-1 overflow-clip rounded font-bold text-10 tabular-nums">
    <Halves buy={buy} />
    <span className={`relative ${LETTER} bg-rise`}>B</span>
    <span className="relative text-rise">{buyText}</span>
    <span className="relative ms-auto text-fall">{sellText}</span>
    <span className={`relative ${LETTER} bg-fall`}>S</span>
  </div>
);

/** Half the gap between the two bars, and their minimum visible width, in pixels. */
const HALF_GAP = 2.5;
const MIN_WIDTH = 48;

/**
 * Both bars have the full width and are moved by `transform`: a change of their width would cause a
 * layout of the page each time.
 */
function Halves({ buy }: Pick<Shares, 'buy'>) {
  // Uses `cqw`, as browsers can't animate percentages in a transform without slowing down the page.
  const splitPosition = `clamp(${MIN_WIDTH + HALF_GAP}px, ${buy}cqw, 100cqw - ${MIN_WIDTH + HALF_GAP}px)`;
  const buyTransform = `translateX(calc(${splitPosition} - 100cqw - ${HALF_GAP}px))`;
  const sellTransform = `translateX(calc(${splitPosition} + ${HALF_GAP}px))`;
  return (
    <>
      <span
        ref={useAnimatedTransform(buyTransform)}
        style={{ transform: buyTransform }}
        className="absolute inset-0 rounded bg-rise/15"
      />
      <span
        ref={useAnimatedTransform(sellTransform)}
        style={{ transform: sellTransform }}
        className="absolute inset-0 rounded bg-fall/15"
      />
    </>
  );
}
