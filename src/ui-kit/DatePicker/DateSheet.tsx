/*
 * Sheets for choosing a single date, or a date range. Both edit a copy in their own state: the
 * wheels or the picker change it, the reset button restores a known value, and only the confirm
 * button hands it to the caller through `close`.
 */
import { useState } from 'react';
import type { DateRange } from '@/lib/dates';
import { useText } from '@/texts';
import type { OverlayControl } from '../overlays/openOverlay';
import { Sheet } from '../Sheet/Sheet';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { DateRangePicker } from './DateRangePicker';
import { DateWheels } from './DateWheels';
import { type DateLimits, nearestDate } from './dateLimits';

export interface DateSheetOptions extends DateLimits {
  initial: Date;
  monthOnly?: boolean | undefined;
}

interface DateSheetProps extends DateSheetOptions {
  control: OverlayControl<Date>;
}

export function DateSheet({ control, initial, monthOnly, ...limits }: DateSheetProps) {
  const t = useText();
  const { close, ...modal } = control;
  // An initial date outside the limits is replaced before it becomes state. Otherwise, confirming
  // without touching the wheels would return a date that they don't offer. Reset goes back to this
  // date too, not to the one passed in.
  const initialDate = nearestDate(limits, initial);
  const [date, setDate] = useState(initialDate);
  return (
    <Sheet
      {...modal}
      title={t('kit_selectDate')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('kit_reset'), onClick: () => setDate(initialDate) }}
          primary={{ label: t('kit_confirm'), onClick: () => close(date) }}
        />
      }
    >
      <DateWheels {...limits} value={date} onChange={setDate} monthOnly={monthOnly} />
    </Sheet>
  );
}

export interface DateRangeSheetOptions extends Partial<DateLimits> {
  /**
   * Required again, although `Partial` makes the limits optional: the range picker derives its
   * quick ranges from it. `earliest` may be left out, as the picker has a default for it.
   */
  latest: Date;
  initial: DateRange;
  /** Range that the reset button restores. If omitted, there is no such button. */
  resetRange?: DateRange | undefined;
  title?: string | undefined;
}

interface DateRangeSheetProps extends DateRangeSheetOptions {
  control: OverlayControl<DateRange>;
}

/**
 * Unlike the single date, the initial range is used as it is, without being moved into the limits.
 * Without `resetRange`, `secondary` is undefined and only the confirm button is passed on.
 */
export function DateRangeSheet({
  control,
  initial,
  resetRange,
  title,
  ...limits
}: DateRangeSheetProps) {
  const t = useText();
  const { close, ...modal } = control;
  const [range, setRange] = useState(initial);
  return (
    <Sheet
      {...modal}
      title={title ?? t('kit_selectDate')}
      footer={
        <TwoButtonBar
          secondary={resetRange && { label: t('kit_reset'), onClick: () => setRange(resetRange) }}
          primary={{ label: t('kit_confirm'), onClick: () => close(range) }}
        />
      }
    >
      <DateRangePicker {...limits} value={range} onChange={setRange} />
    </Sheet>
  );
}
