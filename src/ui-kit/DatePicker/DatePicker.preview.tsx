/*
 * Shows the date wheels and the range picker directly on the page, and behind buttons the sheets
 * that contain them. The inline pickers keep their value in local state, while the sheets return
 * theirs through a promise, which ends up in a toast.
 */
import { useState } from 'react';
import { endOfDay, formatDate, lastMonths } from '@/lib/dates';
import { Button } from '../Button/Button';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { chooseDate, chooseDateRange, chooseMonth } from './chooseDate';
import { DateRangePicker } from './DateRangePicker';
import { DateWheels } from './DateWheels';

const today = new Date();
/**
 * In the middle of a month, so that the earliest month is only partly available on the wheels.
 */
const aYearAgo = new Date(today.getFullYear() - 1, today.getMonth(), 10);

function Day() {
  // The 31st shows what happens to the day when a shorter month is selected: February 2024 ends on
  // the 29th.
  const [date, setDate] = useState(new Date(2024, 0, 31));
  return (
    <>
      <p className="tabular-nums">{formatDate(date, 'yyyy-MM-dd')}</p>
      <DateWheels
        value={date}
        onChange={setDate}
        earliest={new Date(1950, 0, 1)}
        latest={new Date(2026, 4, 10)}
      />
    </>
  );
}

function Month() {
  const [date, setDate] = useState(today);
  return (
    <DateWheels monthOnly value={date} onChange={setDate} earliest={aYearAgo} latest={today} />
  );
}

function Range() {
  const [range, setRange] = useState(lastMonths(1, today));
  // The end of the day, because ranges run to the last second of their last day. With the current
  // time as the limit, today would not fit in whole.
  const limits = { earliest: aYearAgo, latest: endOfDay(today) };
  return <DateRangePicker {...limits} value={range} onChange={setRange} />;
}

/**
 * The date is undefined if the user closes the sheet without confirming.
 */
const showDate = (date: Date | undefined) =>
  showToast(date ? formatDate(date, 'yyyy-MM-dd') : 'Nothing chosen');

const sheets = (
  <div className="flex gap-2">
    <Button
      kind="outlined"
      label="A day"
      onClick={async () => showDate(await chooseDate({ latest: today }))}
    />
    <Button
      kind="outlined"
      label="A month"
      onClick={async () => showDate(await chooseMonth({ earliest: aYearAgo, latest: today }))}
    />
    <Button
      kind="outlined"
      label="A range"
      onClick={async () => {
        const range = await chooseDateRange({
          initial: lastMonths(1, today),
          resetRange: lastMonths(6, today),
          earliest: aYearAgo,
          latest: endOfDay(today),
        });
        // The toast has room for one date, so only the start of the range is shown.
        showDate(range?.start);
      }}
    />
  </div>
);

const preview: Preview = { sheets, day: Day, month: Month, range: Range };

export default preview;
