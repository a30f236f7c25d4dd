/*
 * Supplies what the explanations of the kinds of steps have in common: their props, the frame with
 * a title, text and rows of figures, and the formatting of amounts, ratios and percentages. Each
 * explanation passes its own paragraphs as children, which appear above the rows, and formats its
 * figures before passing them on. The formatters turn a missing figure into "--".
 */
import type { ReactNode } from 'react';
import type { NullableDecimal } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import type { AdvisedPosition, AdvisedStep } from '../RebalancingPlan';

/** Props of the components that explain why a step is advised. */
export interface AdviceProps {
  readonly position: AdvisedPosition;
  readonly step: AdvisedStep;
}

interface AdviceRow {
  /**
   * Also the React key of the row, so it must be unique within a frame.
   */
  readonly label: string;
  readonly value: string | null;
  readonly colour?: string;
}

interface AdviceFrameProps {
  readonly title: string;
  readonly rows: readonly AdviceRow[];
  readonly children: ReactNode;
}

/** Shows the reason for a step, and the figures that it changes. */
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
          <LabelledValue key={label} label={label} value={value} valueClassName={colour} />
        ))}
      </div>
    </div>
  </section>
);

const DECIMALS = 2;

/** Rounds the amount in the same way as `stepContent`. */
export const amountText = (value: NullableDecimal) =>
  value ? formatDecimal(value, DECIMALS, { mode: 'round' }) : '--';

/**
 * Unlike `amountText`, drops trailing zeros, so that 2.50 becomes 2.5.
 */
export const ratioText = (value: NullableDecimal) =>
  value ? formatDecimal(value, DECIMALS, { mode: 'round', trimZeros: true }) : '--';

/**
 * Expects a percentage, not a fraction: 12.5 becomes "12.5%". Callers that hold a fraction such as
 * 0.125 must multiply it by 100 first.
 */
export const percentText = (percent: NullableDecimal) =>
  percent ? `${ratioText(percent)}%` : '--';
