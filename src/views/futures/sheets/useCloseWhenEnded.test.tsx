import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { useCloseWhenEnded } from './useCloseWhenEnded';

interface SheetProps {
  readonly hasEnded: boolean;
  readonly close: () => void;
}

function Sheet({ hasEnded, close }: SheetProps) {
  const finish = useCloseWhenEnded(hasEnded, 'trade_positionNotExists', close);
  return (
    <button type="button" onClick={finish}>
      Done
    </button>
  );
}

const waitForTimers = () => new Promise((resolve) => setTimeout(resolve, 20));

test('closes the sheet only once, even if it is re-rendered during the closing animation', async () => {
  const close = vi.fn();
  const sheet = (hasEnded: boolean) => <Sheet hasEnded={hasEnded} close={() => close()} />;
  const screen = await render(sheet(false));
  for (let frame = 0; frame < 3; frame++) {
    await screen.rerender(sheet(true));
    await waitForTimers();
  }
  expect(close).toHaveBeenCalledTimes(1);
});

test('closes the sheet only once if the user has ended the position in the sheet itself', async () => {
  const close = vi.fn();
  const screen = await render(<Sheet hasEnded={false} close={close} />);
  await screen.getByRole('button').click();
  await screen.rerender(<Sheet hasEnded close={close} />);
  await waitForTimers();
  expect(close).toHaveBeenCalledTimes(1);
});
