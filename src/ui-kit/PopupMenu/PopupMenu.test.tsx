import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import '../styles.css';
import { PopupMenu } from './PopupMenu';

test('keeps a menu open that was opened by a double tap, and closes it on a later tap', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await render(
    <PopupMenu
      trigger={<button type="button">More</button>}
      entries={[{ label: 'Delete', onSelect: () => {} }]}
    />,
  );
  const more = page.getByRole('button', { name: 'More', includeHidden: true }).element();
  const entry = page.getByRole('menuitem', { name: 'Delete' });
  const tap = () => drag([centrePointOf(more)]);
  await tap();
  await expect.element(entry).toBeVisible();
  await tap();
  await new Promise((done) => setTimeout(done, 400));
  await expect.element(entry).toBeVisible();
  vi.setSystemTime(Date.now() + 1000);
  await tap();
  await expect.element(entry).not.toBeInTheDocument();
  vi.useRealTimers();
});
