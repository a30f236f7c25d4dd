import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { readBadHabits } from './BadHabits';
import { HabitCard } from './HabitCard';

const PRAISE = /没有发现明显坏习惯/;

test.each([
  ['is said', { has_enough_data: false }, /当前交易数据不足/],
  ['only a hint says', { insufficient_sample_hint: 'Trade on' }, 'Trade on'],
])('nobody is praised where it %s that there are too few trades', async (_, sent, told) => {
  const { getByText } = await render(<HabitCard content={readBadHabits(sent)} />);
  await expect.element(getByText(told)).toBeVisible();
  await expect.element(getByText(PRAISE)).not.toBeInTheDocument();
});

test('who has enough trades and no bad habits is praised, whatever hint comes with it', async () => {
  const content = readBadHabits({ has_enough_data: true, insufficient_sample_hint: 'Trade on' });
  const { getByText } = await render(<HabitCard content={content} />);
  await expect.element(getByText(PRAISE)).toBeVisible();
  await expect.element(getByText('Trade on')).not.toBeInTheDocument();
});
