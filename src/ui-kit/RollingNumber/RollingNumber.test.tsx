import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '../styles.css';
import { RollingNumber } from './RollingNumber';

/** Returns the duration of each wheel that is turning, in milliseconds: 80 for each step. */
const rollDurations = (element: Element) =>
  element
    .getAnimations({ subtree: true })
    .filter(({ effect }) => (effect as KeyframeEffect).getKeyframes()[0]?.translate)
    .map(({ effect }) => effect?.getTiming().duration);

const finishAll = (element: Element) => {
  for (const animation of element.getAnimations({ subtree: true })) animation.finish();
};

test('rolls only the digits that change, forwards when the number grows and backwards when it shrinks', async () => {
  const { container, getByText, rerender } = await render(<RollingNumber text="1,289.50" />);
  await expect.element(getByText('1,289.50')).toBeInTheDocument();
  expect(rollDurations(container)).toEqual([80, 160, 640, 720, 400]);

  finishAll(container);
  await rerender(<RollingNumber text="1,290.50" />);
  expect(rollDurations(container)).toEqual([80, 80]);

  finishAll(container);
  await rerender(<RollingNumber text="1,288.50" />);
  expect(rollDurations(container)).toEqual([80, 160]);
});

test('does not roll the unchanged digits when the number gets longer', async () => {
  const { container, rerender } = await render(<RollingNumber text="987.5" />);
  finishAll(container);
  await rerender(<RollingNumber text="1,987.5" />);
  expect(rollDurations(container)).toEqual([80]);
});
