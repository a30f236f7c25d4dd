import { Activity, useRef, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { usePrefilledPrice } from './usePrefilledPrice';

function PriceField({ lastPrice }: { readonly lastPrice: string }) {
  const field = useRef<HTMLInputElement>(null);
  const [price, edit] = useState('');
  usePrefilledPrice({ field, price, lastPrice, isLive: lastPrice !== '', decimals: 2, edit });
  return <input ref={field} value={price} onChange={({ target }) => edit(target.value)} />;
}

async function openForm(lastPrice: string) {
  const form = (mode: 'visible' | 'hidden', last: string) => (
    <Activity mode={mode}>
      <PriceField lastPrice={last} />
    </Activity>
  );
  const { rerender } = await render(form('visible', lastPrice));
  return {
    show: (last: string) => rerender(form('visible', last)),
    leave: (last: string) => rerender(form('hidden', last)),
  };
}

const field = () => page.getByRole('textbox', { includeHidden: true });

test('keeps a prefilled price while the form is visible, and replaces it with the current one when the user comes back', async () => {
  const form = await openForm('80046.579');
  await expect.element(field()).toHaveValue('80046.57');
  await form.show('81000');
  await expect.element(field()).toHaveValue('80046.57');
  await form.leave('83500');
  await expect.element(field()).toHaveValue('');
  await form.show('');
  await expect.element(field()).toHaveValue('');
  await form.show('83500');
  await expect.element(field()).toHaveValue('83500.00');
});

test('updates the price when the user returns to the app, but not while a request with the old price is in flight', async () => {
  const returnToApp = () => {
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    document.dispatchEvent(new Event('visibilitychange'));
    hidden.mockRestore();
    document.dispatchEvent(new Event('visibilitychange'));
  };
  const form = await openForm('80046.579');
  const unblockPage = showLoading();
  await form.show('83500');
  returnToApp();
  await form.show('83501');
  await expect.element(field()).toHaveValue('80046.57');
  unblockPage();
  await expect.element(field()).toHaveValue('83501.00');
  await form.show('84000');
  returnToApp();
  await expect.element(field()).toHaveValue('84000.00');
});

test('keeps a typed price, and fills in nothing if the last price would be rounded to zero', async () => {
  const form = await openForm('0.001');
  await expect.element(field()).toHaveValue('');
  await form.show('80000');
  await field().fill('79000');
  await userEvent.tab();
  await form.leave('83500');
  await form.show('83500');
  await expect.element(field()).toHaveValue('79000');
});
