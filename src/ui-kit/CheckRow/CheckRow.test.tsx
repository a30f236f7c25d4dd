/*
 * Checks which taps on a `CheckRow` reach the checkbox.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { LinkText } from '../LinkText/LinkText';
import { CheckRow } from './CheckRow';
import '../styles.css';

test('ticks the box on a tap on the text, but not on its links or the info icon', async () => {
  const onChange = vi.fn();
  const openTerms = vi.fn();
  const onInfo = vi.fn();
  const { getByRole, getByText } = await render(
    <CheckRow checked={false} onChange={onChange} onInfo={onInfo}>
      <LinkText text="I agree to the Terms" links={[{ text: 'Terms', onClick: openTerms }]} />
    </CheckRow>,
  );
  // The link is a button inside the label, and a browser doesn't pass a click on such a button to
  // the labelled checkbox.
  await getByRole('button', { name: 'Terms' }).click();
  await getByRole('button', { name: '说明' }).click();
  expect(openTerms).toHaveBeenCalledOnce();
  expect(onInfo).toHaveBeenCalledOnce();
  expect(onChange).not.toHaveBeenCalled();

  // Clicks near the start of the text, as the middle could fall on the link.
  await getByText('I agree to the').click({ position: { x: 5, y: 5 } });
  expect(onChange).toHaveBeenCalledExactlyOnceWith(true);
});
