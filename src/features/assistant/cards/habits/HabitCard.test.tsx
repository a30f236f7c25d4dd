/*
 * Checks when `HabitCard` praises the user, passing raw responses through `readBadHabits` so that
 * missing fields are covered as well.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { readBadHabits } from './BadHabits';
import { HabitCard } from './HabitCard';

const PRAISE = /没有发现明显坏习惯/;

// Neither response contains habits. The second lacks `has_enough_data`, so the hint alone has to
// prevent the praise.
test.each([
  ['reports too few trades', { has_enough_data: false }, /当前交易数据不足/],
  [
    'only contains a hint about too few trades',
    { insufficient_sample_hint: 'Trade on' },
    'Trade on',
  ],
])('does not praise users if the response %s', async (_, response, expectedText) => {
  const { getByText } = await render(<HabitCard content={readBadHabits(response)} />);
  await expect.element(getByText(expectedText)).toBeVisible();
  await expect.element(getByText(PRAISE)).not.toBeInTheDocument();
});

// Here `has_enough_data` is true and outweighs the hint, so the message stays empty and only the
// praise appears.
test('praises users with enough trades and no bad habits, even if the exchange also sends a hint', async () => {
  const content = readBadHabits({ has_enough_data: true, insufficient_sample_hint: 'Trade on' });
  const { getByText } = await render(<HabitCard content={content} />);
  await expect.element(getByText(PRAISE)).toBeVisible();
  await expect.element(getByText('Trade on')).not.toBeInTheDocument();
});
