import { Activity } from 'react';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { usePageVisibility } from './usePageVisibility';

const onChange = vi.fn();

function Page() {
  usePageVisibility(onChange);
  return null;
}

const show = (mode: 'visible' | 'hidden') => (
  <Activity mode={mode}>
    <Page />
  </Activity>
);

test('a page hears when it is shown, covered, and left for another app', async () => {
  const { rerender, unmount } = await render(show('visible'));
  await rerender(show('hidden'));
  await rerender(show('visible'));
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  document.dispatchEvent(new Event('visibilitychange'));
  await unmount();
  hidden.mockRestore();
  expect(onChange.mock.calls.flat()).toEqual([true, false, true, false]);
});
