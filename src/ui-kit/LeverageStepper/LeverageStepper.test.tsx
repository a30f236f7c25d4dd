import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { typeWithIme } from '../testing/typeWithIme';
import { LeverageStepper } from './LeverageStepper';

const onChange = vi.fn();

function StatefulStepper() {
  const [value, setValue] = useState(20);
  const change = (next: number) => {
    onChange(next);
    setValue(next);
  };
  return <LeverageStepper label="Leverage" value={value} onChange={change} min={5} max={125} />;
}

test('accepts a typed leverage within the limits, and changes it by one with the buttons', async () => {
  const screen = await render(<StatefulStepper />);
  const field = screen.getByLabelText('Leverage');
  await expect.element(field).toHaveValue('20X');

  await field.click();
  await expect.element(field).toHaveValue('20');
  await userEvent.clear(field);
  await userEvent.type(field, '50');
  expect(onChange.mock.calls).toEqual([[5], [50]]);

  await userEvent.type(field, '0');
  await expect.element(field).toHaveValue('125');
  await screen.getByRole('button', { name: '减少' }).click();
  await expect.element(field).toHaveValue('124X');

  await userEvent.fill(field, '3');
  await userEvent.tab();
  await expect.element(field).toHaveValue('5X');
  await userEvent.fill(field, '');
  await userEvent.tab();
  await expect.element(field).toHaveValue('5X');
  await expect.element(screen.getByRole('button', { name: '减少' })).toBeDisabled();
});

test.each(['.10', '-10', '10.5'])('reads the input "%s" as a leverage of 10', async (keys) => {
  const screen = await render(<StatefulStepper />);
  const field = screen.getByLabelText('Leverage');
  await field.click();
  await userEvent.keyboard(keys);
  await userEvent.tab();
  await expect.element(field).toHaveValue('10X');
});

test('accepts each full-width digit from an input method once', async () => {
  const screen = await render(<StatefulStepper />);
  const field = screen.getByLabelText('Leverage');
  await field.click();
  await typeWithIme('．１２');
  await expect.element(field).toHaveValue('12');
  expect(onChange).toHaveBeenLastCalledWith(12);
});
