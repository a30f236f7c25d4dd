/*
 * Runs a real wheel in the browser and checks both ends of a turn: which index reaches `onChange`,
 * and which row comes to rest in the middle. `WheelWithState` feeds each reported index back as a
 * prop, as a real parent would. One test uses a list long enough to be endless, the other a short
 * one.
 */
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import '../styles.css';
import { centrePointOf, drag } from '../testing/drag';
import { Wheel, WheelFrame } from './Wheel';

const onChange = vi.fn();

function WheelWithState({ count }: { count: number }) {
  const [index, setIndex] = useState(1);
  const change = (next: number) => {
    onChange(next);
    setIndex(next);
  };
  return (
    <WheelFrame>
      <Wheel
        label="Day"
        items={Array.from({ length: count }, (_, item) => `${item + 1}`)}
        index={index}
        onChange={change}
      />
    </WheelFrame>
  );
}

/** Returns the centre of a row, counted from the selected one. */
const row = (offset: number) => ({ x: 40, y: 90 + offset * 36 });

async function renderWheel(count: number) {
  const screen = await render(<WheelWithState count={count} />);
  return {
    select: screen.getByLabelText('Day'),
    wheel: screen.container.querySelector('.wheel') as HTMLElement,
    // Polls, because the wheel turns over several animation frames. The 18 is half of a row's 36
    // pixels, so a row matches when its centre is within a pixel of the container's centre.
    expectSelected: (text: string) =>
      expect
        .poll(() => {
          const rows = [...screen.container.querySelectorAll('.wheel-row')];
          const { top, height } = screen.container.getBoundingClientRect();
          const inMiddle = rows.find(
            (item) => Math.abs(item.getBoundingClientRect().top - top - height / 2 + 18) < 1,
          );
          return inMiddle?.textContent;
        })
        .toBe(text),
  };
}

beforeEach(async () => {
  await resetKvStore();
  onChange.mockClear();
});

test('wraps around from the first row to the last, and stops at a whole row', async () => {
  const { wheel, select, expectSelected } = await renderWheel(31);
  await expectSelected('2');
  await userEvent.click(wheel, { position: row(-2) });
  // From index 1, two rows up is row -1, which wraps to 30 in a list of 31.
  expect(onChange.mock.calls).toEqual([[30]]);
  await expectSelected('31');

  await userEvent.selectOptions(select, '12');
  await expectSelected('12');
});

test('stops a short wheel at its last row', async () => {
  const { wheel, expectSelected } = await renderWheel(3);
  await drag([centrePointOf(wheel, 0, 72), centrePointOf(wheel, 0, -72)]);
  expect(onChange.mock.calls).toEqual([[2]]);
  await expectSelected('3');
  await userEvent.click(wheel, { position: row(1) });
  // Row 3 is limited to 2, which is already selected, so nothing more is reported.
  expect(onChange).toHaveBeenCalledOnce();
});
