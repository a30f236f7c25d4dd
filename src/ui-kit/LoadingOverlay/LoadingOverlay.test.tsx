import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appBackLayer } from '../overlays/BackLayer';
import { OverlayHost } from '../overlays/OverlayHost';
import '../styles.css';
import { at, drag } from '../testing/drag';
import { showLoading } from './showLoading';

test('while something loads, neither touches nor keys nor the back gesture do anything', async () => {
  const onClick = vi.fn();
  await render(
    <>
      <button type="button" onClick={onClick}>
        Pay
      </button>
      <OverlayHost />
    </>,
  );
  const pay = page.getByRole('button', { includeHidden: true }).element();
  const [first, second] = [showLoading(), showLoading()];
  await expect.poll(() => document.querySelector('dialog[open]')).not.toBeNull();
  first();
  first();
  await drag([at(pay)]);
  await userEvent.keyboard('{Escape}{Escape}{Tab}{Enter}');
  expect(appBackLayer.press()).toBe(true);
  expect(onClick).not.toHaveBeenCalled();

  second();
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  await drag([at(pay)]);
  expect(onClick).toHaveBeenCalledOnce();
});
