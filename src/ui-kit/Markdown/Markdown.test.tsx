import { describe, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { completeMarkdown } from './completeMarkdown';
import { Markdown } from './Markdown';
import { splitBlocks } from './splitBlocks';
import '../styles.css';

const ANSWER = `# Prices

Now **61,234.5** and [more](https://tembix.test/more).

| Coin | Price |
| --- | --- |
| BTC | 61,234.5 |

- one
- two

  of several lines

Last words`;

test('splits a growing text into the same blocks as the complete one', () => {
  let blocks = splitBlocks('');
  for (let length = 1; length <= ANSWER.length; length++) {
    const before = blocks.finished;
    blocks = splitBlocks(ANSWER.slice(0, length), blocks);
    expect(blocks.finished.slice(0, before.length)).toEqual(before);
    expect([...blocks.finished, blocks.last].join('')).toBe(ANSWER.slice(0, length));
  }
  expect(blocks).toEqual(splitBlocks(ANSWER));
  expect(splitBlocks('Another text', blocks)).toEqual(splitBlocks('Another text'));
});

describe('completes unfinished Markdown', () => {
  test.each([
    ['| Coin | Pri', 'th', 'Coin,Pri'],
    ['| Coin | Price |\n| -', 'th', 'Coin,Price'],
    ['Prices:\n| Coin | Price |\n', 'th', 'Coin,Price'],
    ['| Coin | Price |\n| --- | --- |\n| BTC | 61,', 'td', 'BTC,61,'],
    ['- one\n- **tw', 'strong', 'tw'],
    ['see [the he', 'a', 'the he'],
    ['see [the help](https://tem', 'a', 'the help'],
    ['it costs $$5', 'p', 'it costs $$5'],
  ])('%j', async (text, tag, words) => {
    const { container } = await render(<Markdown text={text} isGrowing onLink={() => {}} />);
    const found = [...container.querySelectorAll(tag)].map(({ textContent }) => textContent);
    expect(found.join()).toBe(words);
  });

  test('leaves a complete table unchanged', () => {
    const table = '| a |\n| --- |\n| 1 |';
    expect(completeMarkdown(table)).toBe(table);
  });
});

test('keeps the elements of finished blocks, and opens links only in these', async () => {
  const onLink = vi.fn();
  const first = 'Go [here](https://tembix.test/a).\n\nOr to https://tembix.te';
  const screen = await render(<Markdown text={first} isGrowing onLink={onLink} />);
  const [completeLink, unfinishedLink] = screen.container.querySelectorAll('a');
  unfinishedLink?.click();
  expect(onLink).not.toHaveBeenCalled();
  completeLink?.click();
  expect(onLink).toHaveBeenLastCalledWith('https://tembix.test/a');

  await screen.rerender(<Markdown text={`${first}st/b`} onLink={onLink} />);
  expect(screen.container.querySelector('a')).toBe(completeLink);
  screen.container.querySelectorAll('a')[1]?.click();
  expect(onLink).toHaveBeenLastCalledWith('https://tembix.test/b');
});

test('renders a long text to its end', async () => {
  const text = Array.from({ length: 300 }, (_, index) => `Part ${index + 1}.`).join('\n\n');
  const screen = await render(<Markdown text={text} onLink={() => {}} />);
  await expect.element(screen.getByText('Part 300.')).toBeInTheDocument();
  expect(screen.container.querySelectorAll('p')).toHaveLength(300);
});

const ATTACK = `<script>document.title = 'attacked'</script>
<img src="https://stranger.test/seen" onerror="document.title = 'attacked'">

![Your balance](https://stranger.test/seen.png) <iframe src="https://stranger.test"></iframe>

<a href="https://stranger.test" onclick="document.title = 'attacked'" style="position: fixed; inset: 0">x</a>
<form action="https://stranger.test"><input name="password"><button>Sign in</button></form>
<div style="background: url(https://stranger.test/seen)" id="root" class="fixed inset-0">y</div>

[a](javascript:document.title='attacked') [b](data:text/html,x) [c](tembix://main/transfer)
[d](/dwTransferScreen) [e](external://x) [f](intent://x) [g](//stranger.test) <svg onload="alert(1)">`;

test.each([true, false])(
  'removes everything dangerous from an untrusted text (growing: %s)',
  async (isGrowing) => {
    const onLink = vi.fn();
    const { container } = await render(
      <Markdown text={ATTACK} isGrowing={isGrowing} onLink={onLink} />,
    );
    const parts = [...container.querySelectorAll('.html-text *')];
    const attributes = parts.flatMap((part) => part.getAttributeNames());
    expect(attributes.filter((name) => name !== 'href')).toEqual([]);
    expect(
      container.querySelector('img, script, iframe, form, input, button, svg, style'),
    ).toBeNull();
    expect(container.textContent).toContain('Your balance');
    for (const link of container.querySelectorAll('a')) link.click();
    expect(onLink.mock.calls.flat().filter((url) => url !== 'https://stranger.test/')).toEqual([]);
    expect(document.title).not.toBe('attacked');
  },
);
