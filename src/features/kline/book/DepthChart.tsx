import type { MarketSymbol } from '@/data/markets';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import type { DepthPoint } from './depthCurve';
import { useTouchPosition } from './useTouchPosition';

/**
 * Size of the SVG's coordinate system. The SVG is stretched to fit, while the lines keep their
 * width.
 */
const VIEW_BOX_SIZE = 1000;
const GRID = [0.25, 0.5, 0.75];
/** Leaves some space above the highest point. */
const HEADROOM = 1.05;

interface DepthChartProps {
  /** Both lists start with the best price. */
  readonly bids: readonly DepthPoint[];
  readonly asks: readonly DepthPoint[];
  readonly marketSymbol: MarketSymbol;
}

/**
 * Bids are to the left of the centre, asks to the right. Touching the chart shows price and
 * quantity at that point.
 */
export function DepthChart({ bids, asks, marketSymbol }: DepthChartProps) {
  const t = useText();
  const [touchX, touchHandlers] = useTouchPosition();
  if (bids.length === 0 || asks.length === 0)
    return <p className="grid h-40 place-items-center">--</p>;

  const maxTotal = Math.max(...[bids, asks].map((side) => Number(side.at(-1)?.total))) * HEADROOM;
  const height = ({ total }: DepthPoint) => (maxTotal > 0 ? Number(total) / maxTotal : 0);
  const price = (point: DepthPoint | undefined) =>
    formatDecimal(point?.price, marketSymbol.pricePrecision);
  const side = touchX !== null && touchX < 0.5 ? bids : asks;
  const distance = touchX === null ? 0 : Math.abs(touchX - 0.5) * 2;
  const touchedPoint = touchX === null ? undefined : side[Math.round(distance * (side.length - 1))];
  return (
    <figure
      aria-label={t('market_depthChart')}
      dir="ltr"
      className="mt-3 text-10 text-tertiary tabular-nums"
    >
      <div {...touchHandlers} className="relative h-[32dvh] touch-pan-y select-none border-b">
        <svg
          aria-hidden="true"
          viewBox={`0 0 ${VIEW_BOX_SIZE} ${VIEW_BOX_SIZE}`}
          preserveAspectRatio="none"
          className="absolute inset-0 size-full"
        >
          <Area heights={bids.map(height)} direction={-1} className="text-rise" />
          <Area heights={asks.map(height)} direction={1} className="text-fall" />
        </svg>
        {GRID.map((share) => (
          <span
            key={share}
            style={{ bottom: `${share * 100}%` }}
            className="absolute inset-x-0 border-t border-dashed text-end"
          >
            {formatCompact(maxTotal * share)}
          </span>
        ))}
        {touchedPoint && touchX !== null && (
          <TouchLabel
            at={touchX}
            height={height(touchedPoint)}
            lines={[
              `${t('market_price')} ${price(touchedPoint)}`,
              `${t('market_quantity')} ${formatDecimal(touchedPoint.total, marketSymbol.quantityPrecision)}`,
            ]}
          />
        )}
      </div>
      <figcaption className="mt-1.5 flex justify-between">
        <span>{price(bids.at(-1))}</span>
        <span>{price(bids[0])}</span>
        <span>{price(asks.at(-1))}</span>
      </figcaption>
    </figure>
  );
}

interface AreaProps {
  /** Heights from the centre outwards, as fractions of the chart's height. */
  readonly heights: readonly number[];
  readonly direction: 1 | -1;
  readonly className: string;
}

/** Draws steps instead of slopes, because the total only changes at prices that have orders. */
function Area({ heights, direction, className }: AreaProps) {
  const step = VIEW_BOX_SIZE / 2 / Math.max(heights.length - 1, 1);
  const steps = heights.map((height, index) => {
    const x = VIEW_BOX_SIZE / 2 + direction * index * step;
    return `H${x.toFixed(1)}V${((1 - height) * VIEW_BOX_SIZE).toFixed(1)}`;
  });
  const line = `M${VIEW_BOX_SIZE / 2} ${VIEW_BOX_SIZE}${steps.join('')}`;
  return (
    <g className={className}>
      <path d={`${line}V${VIEW_BOX_SIZE}Z`} className="fill-current opacity-15 dark:opacity-25" />
      <path d={line} vectorEffect="non-scaling-stroke" className="fill-none stroke-current" />
    </g>
  );
}

interface TouchLabelProps {
  /** Distance from the left edge, as a fraction of the chart's width. */
  readonly at: number;
  readonly height: number;
  readonly lines: readonly string[];
}

const TouchLabel = ({ at, height, lines }: TouchLabelProps) => (
  <>
    <span
      style={{ left: `${at * 100}%` }}
      className="absolute inset-y-0 border-line-strong border-l border-dashed"
    />
    <span
      style={{ left: `${at * 100}%`, bottom: `${height * 100}%` }}
      className="absolute size-1.5 -translate-x-1/2 translate-y-1/2 rounded-full bg-accent"
    />
    <span
      className={`absolute top-1 rounded bg-fill px-2 py-1 text-11 text-primary ${at < 0.5 ? 'right-1' : 'left-1'}`}
    >
      {lines.map((line) => (
        <span key={line} className="block">
          {line}
        </span>
      ))}
    </span>
  </>
);
