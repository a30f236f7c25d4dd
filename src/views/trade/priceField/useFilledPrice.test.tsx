import { Activity, useRef, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { useFilledPrice } from './useFilledPrice';

function PriceField({ lastPrice }: { readonly lastPrice: string }) {
  const field = useRef<HTMLInputElement>(null);
  const [price, edit] = useState('');
  useFilledPrice({ field, price, lastPrice, isLive: lastPrice !== '', decimals: 2, edit });
  return <input ref={field} value={price} onChange={({ target }) => edit(target.value)} />;
}

async function openForm(lastPrice: string) {
  const form = (isShown: boolean, last: string) => (
    <Activity mode={isShown ? 'visible' : 'hidden'}>
      <PriceField lastPrice={last} />
    </Activity>
  );
  const { rerender } = await render(form(true, lastPrice));
  return {
    show: (last: string) => rerender(form(true, last)),
    leave: (last: string) => rerender(form(false, last)),
  };
}

const field = () => page.getByRole('textbox', { includeHidden: true });

test('a price that nobody has chosen stands while it is looked at, and is the present one later', async () => {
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

test('who comes back finds the present one, but not beside a request that has left with the old one', async () => {
  const comeBack = () => {
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    document.dispatchEvent(new Event('visibilitychange'));
    hidden.mockRestore();
    document.dispatchEvent(new Event('visibilitychange'));
  };
  const form = await openForm('80046.579');
  const free = showLoading();
  await form.show('83500');
  comeBack();
  await form.show('83501');
  await expect.element(field()).toHaveValue('80046.57');
  free();
  await expect.element(field()).toHaveValue('83501.00');
  await form.show('84000');
  comeBack();
  await expect.element(field()).toHaveValue('84000.00');
});

test('one that was typed stays, and nothing is filled in for less than the least price', async () => {
  const form = await openForm('0.001');
  await expect.element(field()).toHaveValue('');
  await form.show('80000');
  await field().fill('79000');
  await userEvent.tab();
  await form.leave('83500');
  await form.show('83500');
  await expect.element(field()).toHaveValue('79000');
});
