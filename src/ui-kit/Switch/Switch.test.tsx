/*
 * Checks in a browser that the switch is controlled: a tap only calls `onChange`, and a new
 * `checked` moves it.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import '../styles.css';
import { Switch } from './Switch';

test('reports a tap, and moves only when `checked` changes', async () => {
  const onChange = vi.fn();
  const screen = await render(<Switch label="Sound" checked={false} onChange={onChange} />);
  const control = screen.getByRole('switch', { name: 'Sound' });
  await control.click();
  expect(onChange).toHaveBeenCalledExactlyOnceWith(true);
  // The mock stores nothing, so `checked` is still false after the tap.
  await expect.element(control).not.toBeChecked();
  await screen.rerender(<Switch label="Sound" checked onChange={onChange} />);
  await expect.element(control).toBeChecked();
});
