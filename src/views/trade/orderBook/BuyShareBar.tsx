import type { OrderBook } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { buyShare } from './buyShare';
import { usePaced } from './usePaced';

const PAUSE = 200;

/** Rounded: 100 less a share is a little off the mark. */
const percent = (share: number) => `${formatDecimal(share, 2, { mode: 'round' })}%`;

interface BuyShareBarProps {
  readonly book: OrderBook | undefined;
  /** With letters, for a whole width. */
  readonly large?: boolean;
}

/** Whether more is offered to buy or to sell. */
export function BuyShareBar({ book, large = false }: BuyShareBarProps) {
  const t = useText();
  const buy = usePaced(buyShare(book), PAUSE);
  const sell = 100 - buy;
  const Look = large ? LargeBar : SmallBar;
  const [buyText, sellText] = book ? [percent(buy), percent(sell)] : ['--', '--'];
  return (
    <div
      role="img"
      aria-label={`${t('trade_buy')} ${buyText}, ${t('trade_sell')} ${sellText}`}
      dir="ltr"
      className="w-full"
    >
      <Look {...{ buy, buyText, sell, sellText }} />
    </div>
  );
}

interface Shares {
  readonly buy: number;
  readonly sell: number;
  readonly buyText: string;
  readonly sellText: string;
}

const SmallBar = ({ buy, buyText, sell, sellText }: Shares) => (
  <div className="flex h-3 items-center gap-0.75 font-bold text-8 tabular-nums">
    <span className="text-rise">{buyText}</span>
    <span
      style={{ flexGrow: Math.max(buy, 1) }}
      className="h-1 basis-0 rounded-s-xs bg-rise transition-[flex-grow] duration-200"
    />
    <span
      style={{ flexGrow: Math.max(sell, 1) }}
      className="h-1 basis-0 rounded-e-xs bg-fall transition-[flex-grow] duration-200"
    />
    <span className="text-fall">{sellText}</span>
  </div>
);

const SIDE = 'flex min-w-12 basis-0 items-center gap-1 rounded transition-[flex-grow] duration-200';
const LETTER =
  'grid size-4 shrink-0 place-items-center rounded text-white in-data-[vision=cvd]:text-black';

const LargeBar = ({ buy, buyText, sell, sellText }: Shares) => (
  <div className="flex h-4 gap-1.25 font-bold text-10 tabular-nums">
    <span style={{ flexGrow: Math.max(buy, 1) }} className={`${SIDE} bg-rise/15 text-rise`}>
      <span className={`${LETTER} bg-rise`}>B</span>
      {buyText}
    </span>
    <span
      style={{ flexGrow: Math.max(sell, 1) }}
      className={`${SIDE} justify-end bg-fall/15 text-fall`}
    >
      {sellText}
      <span className={`${LETTER} bg-fall`}>S</span>
    </span>
  </div>
);
