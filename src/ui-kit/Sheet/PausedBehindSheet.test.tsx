/*
 * Checks that `PausedBehindSheet` stops the effects of a page while a full-height sheet covers it,
 * yet leaves the page visible. The module variable `isLive` reports from inside the page whether
 * its effect is running.
 */
import { useEffect } from 'react';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { PausedBehindSheet } from './PausedBehindSheet';
import { TwoHeightSheet } from './TwoHeightSheet';
import '../styles.css';

let isLive = false;

function Prices() {
  useEffect(() => {
    isLive = true;
    // Runs when the page is paused too, not just on unmounting, because a hidden `Activity` cleans
    // up its effects.
    return () => {
      isLive = false;
    };
  }, []);
  return <p>61,234.5</p>;
}

const pageWithSheet = (sheet: 'closed' | 'low' | 'full') => (
  <>
    <PausedBehindSheet>
      <Prices />
    </PausedBehindSheet>
    <TwoHeightSheet
      open={sheet !== 'closed'}
      isLow={sheet === 'low'}
      label="Chat"
      onClose={() => {}}
      onLowChange={() => {}}
      className="h-full"
    >
      Hello
    </TwoHeightSheet>
  </>
);

test('pauses a page while a sheet covers it, but keeps the page visible above the sheet', async () => {
  // Narrower than 560.1 pixels; on a wider screen the sheet wouldn't pause the page.
  await page.viewport(390, 844);
  const screen = await render(pageWithSheet('closed'));
  for (const [sheet, expected] of [
    ['full', false],
    ['low', true],
    ['full', false],
    ['closed', true],
  ] as const) {
    await screen.rerender(pageWithSheet(sheet));
    // Polls because the pause starts only after the sheet's opening animation has completed.
    await expect.poll(() => isLive).toBe(expected);
    await expect.element(screen.getByText('61,234.5')).toBeVisible();
  }
});
