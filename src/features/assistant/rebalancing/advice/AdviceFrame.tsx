import type { ReactNode } from 'react';
import type { Figure } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import type { AdvisedPosition, Step } from '../RebalancingPlan';

/** For the cards that say why a step is advised. */
export interface AdviceProps {
  readonly position: AdvisedPosition;
  readonly step: Step;
}

interface AdviceRow {
  readonly label: string;
  readonly value: string | null;
  readonly colour?: string;
}

interface AdviceFrameProps {
  readonly title: string;
  readonly rows: readonly AdviceRow[];
  readonly children: ReactNode;
}

/** The reason for a step, and what it changes. */
export const AdviceFrame = ({ title, rows, children }: AdviceFrameProps) => (
  <section className="space-y-2">
    <h4 className="flex items-center gap-1.5 font-semibold text-14">
      <span className="size-2 rounded-full bg-accent" />
      {title}
    </h4>
    <div className="space-y-1.5 rounded-lg bg-fill p-2.5 text-14">
      {children}
      <div className="border-t pt-1">
        {rows.map(({ label, value, colour }) => (
          <LabelFigure key={label} label={label} value={value} valueClassName={colour} />
        ))}
      </div>
    </div>
  </section>
);

const PLACES = 2;

/** Rounded, as in the sheet that carries a step out. */
export const amountText = (value: Figure) =>
  value ? formatDecimal(value, PLACES, { mode: 'round' }) : '--';

export const ratioText = (value: Figure) =>
  value ? formatDecimal(value, PLACES, { mode: 'round', trimZeros: true }) : '--';

export const percentText = (percent: Figure) => (percent ? `${ratioText(percent)}%` : '--');
