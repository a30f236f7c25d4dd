/*
 * Opens and closes a page in a browser and records where the copy of a shared picture is headed
 * each time.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { pop, push } from '../navigate';
import { installScreens } from '../routes/screens';
import { openPages } from '../testing/openPages';
import { SharedElement } from './SharedElement';

const screenWith = (left: number) => async () => () => (
  <div style={{ paddingLeft: left }}>
    <SharedElement name="picture">
      <img alt={`at ${left}`} width={40} height={40} />
    </SharedElement>
  </div>
);

test('moves a picture to its position on the next page, and back', async () => {
  installScreens({
    '/main/:pageIndex/:timestamp': screenWith(20),
    '/currency': screenWith(200),
  });
  await openPages('/main');
  /** Target positions of the copies that are displayed during the animation. */
  const targets: string[] = [];
  // A copy exists only while the animation runs, so each one is recorded as it is added. Copies
  // are direct children of `body`, which is why `subtree` isn't needed.
  new MutationObserver((changes) => {
    const added = changes.flatMap(({ addedNodes }) => [...addedNodes] as HTMLElement[]);
    targets.push(
      ...added.filter((node) => node.querySelector?.('img')).map(({ style }) => style.left),
    );
  }).observe(document.body, { childList: true });
  await expect.element(page.getByAltText('at 20')).toBeVisible();

  push('/currency');
  await expect.poll(() => targets).toEqual(['200px']);
  await expect.poll(() => document.querySelector('[data-moving]')).toBeNull();
  pop();
  // The covered page was hidden, so its layout effect runs again when it is shown, and the copy
  // now ends at 20.
  await expect.poll(() => targets).toEqual(['200px', '20px']);
  await expect.poll(() => document.querySelectorAll('body > span').length).toBe(0);
  await expect.element(page.getByAltText('at 20')).toBeVisible();
});
