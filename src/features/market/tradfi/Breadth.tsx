/*
 * Draws two counts as a bar split in proportion, with the numbers below: 30 up and 10 down give
 * the rise three quarters of the width, less the gap.
 */
import { useText } from '@/texts';

interface BreadthProps {
  readonly title: string;
  readonly up: number;
  readonly down: number;
}

/** How many have risen and how many have fallen, against each other. */
export function Breadth({ title, up, down }: BreadthProps) {
  const t = useText();
  // With both counts at 0 neither part would grow and the bar would vanish, so two equal grey
  // halves are drawn.
  const isEmpty = up + down === 0;
  return (
    <div className="mt-3 text-12">
      <p className="text-tertiary">{title}</p>
      <div className="mt-2 mb-1 flex h-2 gap-0.5 overflow-clip rounded">
        <span style={{ flexGrow: isEmpty ? 1 : up }} className={isEmpty ? 'bg-fill' : 'bg-rise'} />
        <span
          style={{ flexGrow: isEmpty ? 1 : down }}
          className={isEmpty ? 'bg-fill' : 'bg-fall'}
        />
      </div>
      <p className="flex justify-between tabular-nums">
        <span className="text-rise">{t('market_tradfiRiseCount', { count: up })}</span>
        <span className="text-fall">{t('market_tradfiFallCount', { count: down })}</span>
      </p>
    </div>
  );
}
