/*
 * Renders one step of a rebalancing plan from prepared content: a title, a row of boxes, then an
 * optional heading, labelled rows and a note. It holds no state and computes no figures, so the
 * texts must arrive ready for display. A row with a tip gets an underlined label that opens the
 * tip when tapped; other labels are plain text. The problem comes last, in the warning colour.
 */
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import type { StepContent } from './stepContent';

interface StepBlockProps {
  /**
   * Labels serve as React keys, so they must differ within `boxes` and within `rows`. A box
   * without a value shows "--".
   */
  readonly content: StepContent;
  /** Reason why the step can't be sent, or null. */
  readonly problem: string | null;
}

/** Shows one step before it is sent. */
export const StepBlock = ({
  content: { title, boxes, heading, rows, note },
  problem,
}: StepBlockProps) => (
  <section className="space-y-2 border-b pt-2 pb-3">
    <h3 className="font-medium text-14">{title}</h3>
    <div className="flex gap-2">
      {boxes.map(({ label, value, colour = '' }) => (
        <dl key={label} className="min-w-0 flex-1">
          {label && <dt className="mb-1 text-11 text-secondary">{label}</dt>}
          <dd
            className={`rounded bg-fill px-2 py-2 text-center font-bold text-14 tabular-nums ${colour}`}
          >
            <bdi>{value ?? '--'}</bdi>
          </dd>
        </dl>
      ))}
    </div>
    {heading && <h4 className="font-medium text-14">{heading}</h4>}
    <div>
      {rows.map(({ label, value, colour, tip }) => (
        <LabelledValue
          key={label}
          size="small"
          label={
            tip ? (
              <DottedUnderlineText onClick={() => void showTip({ title: label, message: tip })}>
                {label}
              </DottedUnderlineText>
            ) : (
              label
            )
          }
          value={value}
          valueClassName={colour}
        />
      ))}
    </div>
    {note && <p className="text-11 text-tertiary">{note}</p>}
    {problem && <p className="text-12 text-warning">{problem}</p>}
  </section>
);
