import { useState } from 'react';
import { useText } from '@/texts';
import type { OverlayControl } from '../overlays/openOverlay';
import { Sheet } from '../Sheet/Sheet';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { DateWheels } from './DateWheels';
import { type DateLimits, nearestDate } from './datesWithin';

export interface DateQuestion extends DateLimits {
  /** Where the wheels stand first. */
  initial: Date;
  monthOnly?: boolean | undefined;
}

interface DateSheetProps extends DateQuestion {
  control: OverlayControl<Date>;
}

export function DateSheet({ control, initial, monthOnly, ...limits }: DateSheetProps) {
  const t = useText();
  const { close, ...modal } = control;
  const first = nearestDate(limits, initial);
  const [date, setDate] = useState(first);
  return (
    <Sheet
      {...modal}
      title={t('kit_selectDate')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('kit_reset'), onClick: () => setDate(first) }}
          primary={{ label: t('kit_confirm'), onClick: () => close(date) }}
        />
      }
    >
      <DateWheels {...limits} value={date} onChange={setDate} monthOnly={monthOnly} />
    </Sheet>
  );
}
