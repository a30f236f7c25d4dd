import type { CSSProperties } from 'react';
import { LabelFigure, type LabelFigureProps } from './LabelFigure';

/** A label that is more than a text needs an `id` beside it. */
type GridFigure = Omit<LabelFigureProps, 'size'> &
  ({ label: string; id?: string } | { id: string });

interface FigureGridProps {
  /** Side by side, each label above its number. Those that aren't for this case may be `false`. */
  figures: readonly (GridFigure | false)[];
  columns?: 2 | 3 | 4;
}

/** The numbers of a card. One that is too long for its column takes a line for itself. */
export const FigureGrid = ({ figures, columns = 3 }: FigureGridProps) => (
  <div
    data-columns={columns}
    style={{ '--columns': columns } as CSSProperties}
    className="figure-grid"
  >
    {figures.map(
      (figure) =>
        figure && <LabelFigure key={figure.id ?? String(figure.label)} size="inGrid" {...figure} />,
    )}
  </div>
);
