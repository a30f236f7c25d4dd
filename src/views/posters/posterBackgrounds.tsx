import type { ReactNode } from 'react';

/**
 * Background of a poster: a drawing of 270 × 480 over a glow. Texts are displayed over its upper
 * half.
 */
interface PosterBackground {
  readonly glowColour: string;
  readonly drawing: ReactNode;
}

const numbersBelow = (length: number) => Array.from({ length }, (_, index) => index);

/** Returns the path of one line of the `sea` drawing, which rises to the right. */
function wave(line: number): string {
  const points = numbersBelow(28).map((step) => {
    const x = step * 10;
    const y = 340 + line * 7 - step * 2.5 + Math.sin(step / 4 + line / 5) * (26 - line);
    return `${x} ${y.toFixed(1)}`;
  });
  return `M${points.join('L')}`;
}

/** Position, radius and rotation of each coin in the `coins` drawing. */
const COINS = [
  [206, 262, 30, 0],
  [150, 318, 22, -18],
  [232, 344, 38, 14],
  [92, 372, 16, 24],
  [168, 398, 28, -8],
] as const;

const CANDLE_HEIGHTS = [30, 42, 36, 54, 48, 70, 62, 88, 80, 112, 104, 138];

export const posterBackgrounds: Readonly<Record<string, PosterBackground>> = {
  sea: {
    glowColour: '#0e7d92',
    drawing: numbersBelow(16).map((line) => (
      <path key={line} d={wave(line)} stroke="#28d2e5" opacity={0.75 - line * 0.04} />
    )),
  },
  coins: {
    glowColour: '#8a6417',
    drawing: COINS.map(([x, y, radius, angle]) => (
      <g key={x} transform={`translate(${x} ${y}) rotate(${angle})`}>
        <ellipse rx={radius} ry={radius * 0.92} cy={radius * 0.16} fill="#9a6b12" />
        <ellipse rx={radius} ry={radius * 0.92} fill="#f5c451" />
        <ellipse rx={radius * 0.76} ry={radius * 0.7} stroke="#b98220" strokeWidth={2} />
        <path
          d={`M${-radius * 0.36} ${-radius * 0.24}h${radius * 0.72}M0 ${-radius * 0.24}v${radius * 0.62}`}
          stroke="#9a6b12"
          strokeWidth={radius * 0.16}
        />
      </g>
    )),
  },
  candles: {
    glowColour: '#12734a',
    drawing: CANDLE_HEIGHTS.map((height, index) => {
      const isRise = index === 0 || height > (CANDLE_HEIGHTS[index - 1] ?? 0);
      const x = 14 + index * 21;
      return (
        <g key={height} stroke={isRise ? '#2bd38b' : '#f65353'}>
          <path d={`M${x + 6} ${392 - height * 1.1}v${40 + height / 5}`} />
          <rect
            x={x}
            y={400 - height * 1.1}
            width={12}
            height={20 + height / 6}
            rx={2}
            fill="currentColor"
            className={isRise ? 'text-[#2bd38b]' : 'text-[#f65353]'}
          />
        </g>
      );
    }),
  },
  rays: {
    glowColour: '#5b36a8',
    drawing: numbersBelow(48).map((ray) => (
      <path
        key={ray}
        d={`M${40 + (ray % 5) * 12} 0H${90 + (ray % 7) * 22}`}
        transform={`translate(196 318) rotate(${ray * 7.5})`}
        stroke={ray % 3 ? '#b07cff' : '#28d2e5'}
        strokeWidth={ray % 4 ? 1 : 2.5}
        opacity={0.35 + (ray % 5) * 0.12}
      />
    )),
  },
  trails: {
    glowColour: '#1a4fa0',
    drawing: numbersBelow(14).map((trail) => (
      <path
        key={trail}
        d={`M-20 ${430 - trail * 4}C90 ${420 - trail * 6} 170 ${380 - trail * 5} ${210 + trail * 5} ${190 + trail * 9}`}
        stroke={trail % 4 ? '#3f8dff' : '#fff'}
        strokeWidth={trail % 3 ? 1 : 2.5}
        opacity={0.25 + (trail % 6) * 0.12}
      />
    )),
  },
};
