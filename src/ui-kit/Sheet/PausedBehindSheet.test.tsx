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
    return () => {
      isLive = false;
    };
  }, []);
  return <p>61,234.5</p>;
}

const pageWithSheet = (open: boolean, isLow = false) => (
  <>
    <PausedBehindSheet>
      <Prices />
    </PausedBehindSheet>
    <TwoHeightSheet
      open={open}
      isLow={isLow}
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
  await page.viewport(390, 844);
  const screen = await render(pageWithSheet(false));
  for (const [open, isLow, expected] of [
    [true, false, false],
    [true, true, true],
    [true, false, false],
    [false, false, true],
  ] as const) {
    await screen.rerender(pageWithSheet(open, isLow));
    await expect.poll(() => isLive).toBe(expected);
    await expect.element(screen.getByText('61,234.5')).toBeVisible();
  }
});
