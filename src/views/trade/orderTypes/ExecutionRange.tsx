import { useText } from '@/texts';

/** In the drawing's own units: 320 × 150, stretched to the width of the card. */
const WIDTH = 320;
const HEIGHT = 150;
const CURRENT = 75;
const PATH = 'M0 96C22 92 30 62 52 66S84 112 108 104 138 44 162 50 190 88 212 84 230 75 244 75';

/** A better price than the order's, seen from the side that orders. */
const RANGES = {
  buy: { order: 112, from: 112, to: HEIGHT },
  sell: { order: 38, from: 0, to: 38 },
};

type Scenario = 'buy' | 'sell' | 'market';
const SCENARIOS: readonly Scenario[] = ['buy', 'sell', 'market'];

/** Where an order is filled, beside the price of the moment. */
export function ExecutionRange({ scenario }: { readonly scenario: Scenario }) {
  return (
    <figure className="rounded-xl bg-fill p-3 text-11">
      <div aria-hidden="true" className="relative h-37.5 overflow-clip rounded-lg">
        {SCENARIOS.map((one) => (
          <div
            key={one}
            className={`absolute inset-0 transition-opacity duration-220 ${one === scenario ? '' : 'opacity-0'}`}
          >
            <Picture scenario={one} />
          </div>
        ))}
      </div>
      <Legend isMarket={scenario === 'market'} />
    </figure>
  );
}

function Picture({ scenario }: { readonly scenario: Scenario }) {
  const range = scenario === 'market' ? undefined : RANGES[scenario];
  return (
    <>
      <svg
        aria-hidden="true"
        viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
        preserveAspectRatio="none"
        className="size-full fill-none [&_*]:[vector-effect:non-scaling-stroke]"
      >
        {range && (
          <>
            <rect
              y={range.from}
              width={WIDTH}
              height={range.to - range.from}
              className="fill-warning/22"
            />
            <path
              d={`M0 ${range.order}H${WIDTH}`}
              strokeDasharray="4 4"
              className="stroke-[1.5] stroke-warning"
            />
          </>
        )}
        <path d={PATH} className="stroke-(--text-color-tertiary) stroke-2" />
        <path d={`M0 ${CURRENT}H${WIDTH}`} strokeDasharray="4 4" className="stroke-accent" />
      </svg>
      <span
        style={{ left: `${(244 / WIDTH) * 100}%`, top: CURRENT }}
        className="absolute size-2.5 -translate-1/2 rounded-full bg-accent ring-4 ring-accent/25"
      />
    </>
  );
}

const LEGEND: readonly { text: string; sign: string; isLimitOnly?: boolean }[] = [
  { text: 'trade_currentPrice', sign: 'size-2 rounded-full bg-accent' },
  { text: 'trade_orderPrice', sign: 'size-2 rounded-full bg-warning', isLimitOnly: true },
  { text: 'trade_orderExecRange', sign: 'size-2.5 rounded-xs bg-warning/22', isLimitOnly: true },
];

function Legend({ isMarket }: { readonly isMarket: boolean }) {
  const t = useText();
  return (
    <figcaption className="mt-3 flex flex-wrap gap-x-4 gap-y-1">
      {LEGEND.filter(({ isLimitOnly }) => !(isMarket && isLimitOnly)).map(({ text, sign }) => (
        <span key={text} className="flex items-center gap-1.5">
          <span className={sign} />
          {t(text)}
        </span>
      ))}
    </figcaption>
  );
}
