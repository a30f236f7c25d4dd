/*
 * Renders one notice full of unwanted HTML in a real browser, then checks what is left of it. Text
 * and font weight have to survive, while colours, forms, scripts and inline handlers have to go. A
 * tap on the link must reach `onLink` with its URL.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { HtmlText } from './HtmlText';
import '../styles.css';

const NOTICE = `
  <p style="font-weight: 700; color: #000">Pick a colour: red; or blue</p>
  <p style=color:#000;background:#fff><font color="#000">On white</font></p>
  <img src="x" onerror="document.title = 'attacked'" alt="A chart">
  <form><input name="password"></form>
  <script>document.title = 'attacked'</script>
  <a href="https://tembix.test/help" onclick="document.title = 'attacked'">Help</a>`;

test('removes scripts, forms and colours from HTML, and reports taps on links', async () => {
  const onLink = vi.fn();
  const { getByText, container } = await render(<HtmlText html={NOTICE} onLink={onLink} />);
  const text = getByText('Pick a colour: red; or blue');
  await expect.element(text).toHaveStyle({ fontWeight: '700' });
  expect((text.element() as HTMLElement).style.color).toBe('');
  const { color } = getComputedStyle(container);
  await expect.element(getByText('On white')).toHaveStyle({ color });
  // Removing a declaration makes the browser write the style anew, with colours as `rgb(…)`, so a
  // leftover one would appear in that form.
  expect(container.innerHTML).not.toContain('rgb');

  await getByText('Help').click();
  expect(onLink).toHaveBeenCalledWith('https://tembix.test/help');
  expect(container.querySelector('form, input, script, [onerror], [onclick]')).toBeNull();
  expect(document.title).not.toBe('attacked');
});
