import { useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DOUBLE_TAP_MS } from '../overlays/blockDoubleTap';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';
import { centrePointOf, drag } from '../testing/drag';
import '../styles.css';
import { useScrollToTopOnStep } from './useScrollToTopOnStep';

/** Steps with a "Next" button, which shares the width with a "Back" button from step 2 on. */
function Steps() {
  const [step, setStep] = useState(1);
  const top = useScrollToTopOnStep(step);
  const back = { label: 'Back', onClick: () => setStep(step - 1) };
  return (
    <div ref={top}>
      <h1>Step {step}</h1>
      <TwoButtonBar
        {...(step > 1 && { secondary: back })}
        primary={{ label: 'Next', onClick: () => setStep(step + 1) }}
      />
    </div>
  );
}

test.each(['start', 'end'])(
  'moves only one step forward when the user taps several times in a row near the %s of "Next"',
  async (side) => {
    await render(<Steps />);
    const { x, y } = centrePointOf(page.getByRole('button', { name: 'Next' }).element());
    const tap = () => drag([{ x: side === 'start' ? x / 2 : x * 1.5, y }]);
    // Stops the timers, so that the taps belong together even if the browser takes long for each.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    for (let taps = 0; taps < 4; taps += 1) await tap();
    vi.advanceTimersByTime(DOUBLE_TAP_MS);
    await expect.element(page.getByRole('heading')).toHaveTextContent('Step 2');
    await tap();
    await expect
      .element(page.getByRole('heading'))
      .toHaveTextContent(side === 'start' ? 'Step 1' : 'Step 3');
  },
);
