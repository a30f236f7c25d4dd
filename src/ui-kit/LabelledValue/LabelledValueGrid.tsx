import type { CSSProperties } from 'react';
import { LabelledValue, type LabelledValueProps } from './LabelledValue';

/** A label that isn't a string needs an `id`, for the React key. */
type GridFigure = Omit<LabelledValueProps, 'size'> &
  ({ label: string; id?: string } | { id: string });

interface LabelledValueGridProps {
  /** Shown side by side, each with its label above. Those that don't apply may be `false`. */
  figures: readonly (GridFigure | false)[];
  columns?: 2 | 3 | 4;
}

/** Numbers of a card. If one is too long for its column, it gets a row of its own. */
export const LabelledValueGrid = ({ figures, columns = 3 }: LabelledValueGridProps) => (
  <div
    data-columns={columns}
    style={{ '--columns': columns } as CSSProperties}
    className="figure-grid"
  >
    {figures.map(
      (figure) =>
        figure && (
          <LabelledValue key={figure.id ?? String(figure.label)} size="inGrid" {...figure} />
        ),
    )}
  </div>
);
