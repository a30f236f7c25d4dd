/*
 * Sheet around the date range picker. Changes on the picker stay in the state of the sheet, and
 * the caller gets a range only when the confirm button passes it to `close`.
 */
import { useState } from 'react';
import type { DateRange } from '@/lib/dates';
import { useText } from '@/texts';
import type { OverlayControl } from '../overlays/openOverlay';
import { Sheet } from '../Sheet/Sheet';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { DateRangePicker } from './DateRangePicker';
import type { DateLimits } from './datesWithin';

export interface RangeQuestion extends Partial<DateLimits> {
  initial: DateRange;
  /** "Reset" goes back to it; without it there is no such button. */
  standard?: DateRange | undefined;
  title?: string | undefined;
}

interface DateRangeSheetProps extends RangeQuestion {
  control: OverlayControl<DateRange>;
}

/**
 * `initial` is read once, when the sheet is mounted. "Reset" replaces the edited range but leaves
 * the sheet open, so the user still has to confirm it.
 */
export function DateRangeSheet({
  control,
  initial,
  standard,
  title,
  ...limits
}: DateRangeSheetProps) {
  const t = useText();
  // `close` is kept for the confirm button. The rest of the control goes to the sheet.
  const { close, ...modal } = control;
  const [range, setRange] = useState(initial);
  return (
    <Sheet
      {...modal}
      title={title ?? t('kit_selectDate')}
      footer={
        <TwoButtonBar
          secondary={standard && { label: t('kit_reset'), onClick: () => setRange(standard) }}
          primary={{ label: t('kit_confirm'), onClick: () => close(range) }}
        />
      }
    >
      <DateRangePicker {...limits} value={range} onChange={setRange} />
    </Sheet>
  );
}
