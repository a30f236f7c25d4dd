import { useText } from '@/texts';

type Scenario = 'buy' | 'sell' | 'market';

/** Time as a fraction of the chart's width, and price. */
type Point = readonly [time: number, price: number];

interface PriceCourse {
  /** Labelled prices, the highest first. */
  readonly levels: readonly [number, number, number];
  /** Price of the order; null for a market order. */
  readonly order: number | null;
  readonly past: readonly Point[];
  /** A limit order is filled at the third point. */
  readonly future: readonly Point[];
}

/** The prices must match those in the explanatory texts. */
const COURSES: Readonly<Record<Scenario, PriceCourse>> = {
  buy: {
    levels: [1100, 1000, 900],
    order: 900,
    past: [
      [0, 880],
      [0.12, 960],
      [0.2, 930],
      [0.3, 1000],
    ],
    future: [
      [0.3, 1000],
      [0.46, 1055],
      [0.66, 900],
      [0.8, 865],
      [0.95, 925],
    ],
  },
  sell: {
    levels: [1000, 900, 800],
    order: 1000,
    past: [
      [0, 940],
      [0.12, 860],
      [0.2, 890],
      [0.3, 900],
    ],
    future: [
      [0.3, 900],
      [0.46, 850],
      [0.66, 1000],
      [0.8, 1035],
      [0.95, 975],
    ],
  },
  market: {
    levels: [1100, 1000, 900],
    order: null,
    past: [
      [0, 940],
      [0.14, 1010],
      [0.24, 975],
      [0.4, 1000],
    ],
    future: [
      [0.4, 1000],
      [0.56, 1040],
      [0.72, 985],
      [0.95, 1020],
    ],
  },
};
const SCENARIOS = Object.keys(COURSES) as Scenario[];

/** Chart that compares the prices at which an order is filled with the current price. */
export function ExecutionRange({ scenario }: { readonly scenario: Scenario }) {
  return (
    <figure className="rounded-[14px] bg-fill px-3 pt-4 pb-3 text-11">
      <div aria-hidden="true" dir="ltr" className="relative h-37.5">
        {SCENARIOS.map((chartScenario) => (
          <div
            key={chartScenario}
            className={`absolute inset-0 transition-opacity duration-220 ease-out ${chartScenario === scenario ? '' : 'opacity-0'}`}
          >
            <PriceChart {...COURSES[chartScenario]} />
          </div>
        ))}
      </div>
      <Legend isMarket={scenario === 'market'} />
    </figure>
  );
}

/** Space above the highest and below the lowest level, in units of the price. */
const PADDING = 50;

/**
 * Price labels at the start, with the lines and the price curve next to them. All positions are in
 * percent.
 */
function PriceChart({ levels, order, past, future }: PriceCourse) {
  const [highest, , lowest] = levels;
  const topOf = (price: number) =>
    ((highest + PADDING - price) / (highest - lowest + 2 * PADDING)) * 100;
  const polylinePoints = (points: readonly Point[]) =>
    points.map(([time, price]) => `${time * 100},${topOf(price)}`).join(' ');
  const fillPoint = order !== null && future[2];
  return (
    <div className="absolute inset-x-0 inset-y-2.5">
      {levels.map((level) => (
        <span
          key={level}
          style={{ top: `${topOf(level)}%` }}
          className="absolute start-0 w-8.5 -translate-y-1/2 text-end font-medium text-tertiary tabular-nums"
        >
          {level}
        </span>
      ))}
      <div className="absolute inset-y-0 start-10 end-0">
        {order !== null && <Range from={topOf(order)} isBelow={order === lowest} />}
        <svg
          aria-hidden="true"
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
          className="absolute size-full overflow-visible fill-none [&_*]:[vector-effect:non-scaling-stroke]"
        >
          {levels.map((level) => (
            <path
              key={level}
              d={`M0 ${topOf(level)}H100`}
              strokeDasharray={level === order ? '4 3' : '3 4'}
              className={
                level === order ? 'stroke-warning/70' : 'stroke-(--border-color-line-strong)'
              }
            />
          ))}
          <polyline
            points={polylinePoints(future)}
            strokeDasharray="5 4"
            strokeLinecap="round"
            className="stroke-(--text-color-tertiary) stroke-[1.4]"
          />
          <polyline
            points={polylinePoints(past)}
            strokeLinecap="round"
            strokeLinejoin="round"
            className="stroke-[1.6] stroke-accent"
          />
        </svg>
        <Marker at={past.at(-1)} topOf={topOf} colour="bg-accent" />
        {fillPoint && <Marker at={fillPoint} topOf={topOf} colour="bg-warning" />}
      </div>
    </div>
  );
}

interface RangeProps {
  /** Position of the order's price, in percent from the top. */
  readonly from: number;
  /**
   * True for buy orders: they are filled at their price or below, sell orders at their price or
   * above.
   */
  readonly isBelow: boolean;
}

const Range = ({ from, isBelow }: RangeProps) => (
  <span
    style={isBelow ? { top: `${from}%` } : { bottom: `${100 - from}%` }}
    className={`absolute inset-x-0 from-warning/22 to-warning/2 ${isBelow ? 'bottom-0 bg-linear-to-b' : 'top-0 bg-linear-to-t'}`}
  />
);

interface MarkerProps {
  readonly at: Point | undefined;
  readonly topOf: (price: number) => number;
  readonly colour: string;
}

const Marker = ({ at: [time, price] = [0, 0], topOf, colour }: MarkerProps) => (
  <span
    style={{ left: `${time * 100}%`, top: `${topOf(price)}%` }}
    className={`absolute size-3 -translate-1/2 rounded-full border-2 border-(--background-color-fill) ${colour}`}
  />
);

const LEGEND: readonly { text: string; markClassName: string; isLimitOnly?: boolean }[] = [
  { text: 'trade_currentPrice', markClassName: 'size-2 rounded-full bg-accent' },
  { text: 'trade_orderPrice', markClassName: 'size-2 rounded-full bg-warning', isLimitOnly: true },
  {
    text: 'trade_orderExecRange',
    markClassName: 'size-2.5 rounded-xs bg-warning/22',
    isLimitOnly: true,
  },
];

function Legend({ isMarket }: { readonly isMarket: boolean }) {
  const t = useText();
  return (
    <figcaption className="mt-3 flex flex-wrap gap-x-4 gap-y-1">
      {LEGEND.filter(({ isLimitOnly }) => !(isMarket && isLimitOnly)).map(
        ({ text, markClassName }) => (
          <span key={text} className="flex items-center gap-1.5">
            <span className={markClassName} />
            {t(text)}
          </span>
        ),
      )}
    </figcaption>
  );
}
