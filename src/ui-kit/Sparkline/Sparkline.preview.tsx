/*
 * Shows price lines in several sizes and colours, and signed lines for gains and losses, with edge
 * cases such as flat series and a series of two values.
 */
import type { Preview } from '../preview/Preview';
import { Sparkline } from './Sparkline';

/**
 * Adds two sine waves, so the same seed gives the same line. The values stay within 1,200 of
 * 64,000, above zero, because an unsigned `Sparkline` drops the others.
 */
const day = (seed: number) =>
  Array.from(
    { length: 24 },
    (_, hour) => 64_000 + Math.sin(hour / 3 + seed) * 900 + Math.sin(hour * seed) * 300,
  );

const preview: Preview = {
  prices: (
    <div className="flex flex-wrap gap-4">
      <Sparkline values={day(1)} className="text-rise" />
      <Sparkline values={day(2.5)} className="text-fall" />
      <Sparkline values={day(4)} width={160} height={48} className="text-accent" />
      <Sparkline values={[1, 1, 1]} className="text-rise" />
      <Sparkline values={[1, 2]} className="text-rise" />
    </div>
  ),
  'gains and losses': (
    <div className="flex flex-wrap gap-4">
      <Sparkline signed values={[1, 3, 2, 4, 3.5]} />
      <Sparkline signed values={[-1, -3, -2]} />
      <Sparkline signed values={[-1, 2, 1, -0.5, -2, 1]} />
      <Sparkline signed values={[0, 0]} />
    </div>
  ),
};

export default preview;
