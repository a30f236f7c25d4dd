/*
 * Browser tests for the tool menu and the drawing bar, run against the real sheets, with the
 * Chinese texts as selectors. The drawing commands are mocks, so the tests check which command the
 * bar calls and not what the chart does with it.
 */
import { Activity } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { INITIAL_DRAWING_STATE } from '@/ui-kit/chart/drawings/types';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { chooseDrawingTool } from './chooseDrawingTool';
import { DrawingBar } from './DrawingBar';
import { TOOL_ICONS } from './toolIcons';

beforeEach(async () => {
  // The sheets are opened by function calls outside the rendered component, and appear in this
  // host.
  await render(<OverlayHost />);
});

test('lists every drawing tool by its name, some of them in two sections', async () => {
  const selectedTool = chooseDrawingTool();
  const menu = page.getByRole('dialog');
  await expect.element(menu.getByRole('button', { name: '测量' })).toBeVisible();
  const names = menu
    .getByRole('button')
    .elements()
    .map(({ textContent }) => textContent ?? '');
  // Buttons without text content aren't tool tiles.
  const tools = names.filter((name) => name !== '');
  // A text key that was not translated would show up as itself, for example `market_klineDrawRay`.
  const untranslatedNames = tools.filter((name) => /market|kline/.test(name));
  expect(untranslatedNames).toEqual([]);
  // There are 58 tiles, but 7 tools appear twice, which leaves 51 distinct names, one for each
  // icon. Two tools with the same name would make the set smaller and fail the test.
  expect([tools.length, new Set(tools).size]).toEqual([58, Object.keys(TOOL_ICONS).length]);
  // This tool is in two sections, so the search is limited to one of them.
  await menu
    .getByRole('region', { name: '几何图形' })
    .getByRole('button', { name: '路径', exact: true })
    .click();
  expect(await selectedTool).toBe('path');
});

test('erases a new note if the user enters no text, and saves the text otherwise', async () => {
  const drawings = {
    start: vi.fn(),
    stop: vi.fn(),
    finish: vi.fn(),
    select: vi.fn(),
    change: vi.fn(),
    erase: vi.fn(),
  };
  const note = {
    id: 'a',
    tool: 'note' as const,
    points: [{ time: 0, price: 1 }],
    style: { colour: '#448affff' as const, width: 1 },
  };
  const bar = (drawing: typeof note, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity mode={mode}>
      <DrawingBar
        drawings={drawings}
        state={{ ...INITIAL_DRAWING_STATE, selected: drawing, awaitingContent: drawing }}
      />
    </Activity>
  );
  const { rerender } = await render(bar(note));
  // Closing the sheet without saving resolves the prompt to undefined, which erases the drawing.
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click();
  await vi.waitFor(() => expect(drawings.erase).toHaveBeenCalledExactlyOnceWith('a'));

  // Hides the page while the sheet is open, as when the app is locked and unlocked.
  for (const mode of ['visible', 'hidden', 'visible'] as const) {
    // Each render passes a new object with the same id. Showing the page again reruns the effect,
    // but the remembered id must stop a second sheet from opening, or the text box below would be
    // ambiguous.
    await rerender(bar({ ...note, id: 'b' }, mode));
  }
  await page.getByRole('textbox').fill('突破');
  await page.getByRole('button', { name: '保存' }).click();
  await vi.waitFor(() => expect(drawings.change).toHaveBeenCalledWith('b', { text: '突破' }));
  await page.getByRole('button', { name: '退出绘图' }).click();
  expect(drawings.stop).toHaveBeenCalledOnce();
});
