import { Activity } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { NOTHING_DRAWN } from '@/ui-kit/chart/drawings/types';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { DrawingBar } from './DrawingBar';
import { openDrawingTools } from './openDrawingTools';
import { TOOL_ICONS } from './toolIcons';

beforeEach(async () => {
  await render(<OverlayHost />);
});

test('the menu offers every tool by its name, some of them twice', async () => {
  const chosen = openDrawingTools();
  const menu = page.getByRole('dialog');
  await expect.element(menu.getByRole('button', { name: '测量' })).toBeVisible();
  const names = menu
    .getByRole('button')
    .elements()
    .map(({ textContent }) => textContent ?? '');
  const tools = names.filter((name) => name !== '');
  expect(tools.filter((name) => /market|kline/.test(name))).toEqual([]);
  expect([tools.length, new Set(tools).size]).toEqual([58, Object.keys(TOOL_ICONS).length]);
  await menu
    .getByRole('region', { name: '几何图形' })
    .getByRole('button', { name: '路径', exact: true })
    .click();
  expect(await chosen).toBe('path');
});

test('a note that gets no words is gone, one that has some can be changed', async () => {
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
  const bar = (asked: typeof note, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity mode={mode}>
      <DrawingBar
        drawings={drawings}
        state={{ ...NOTHING_DRAWN, selected: asked, asksText: asked }}
      />
    </Activity>
  );
  const { rerender } = await render(bar(note));
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click();
  await vi.waitFor(() => expect(drawings.erase).toHaveBeenCalledExactlyOnceWith('a'));

  // The app may be locked and opened again meanwhile.
  for (const mode of ['visible', 'hidden', 'visible'] as const) {
    await rerender(bar({ ...note, id: 'b' }, mode));
  }
  await page.getByRole('textbox').fill('突破');
  await page.getByRole('button', { name: '保存' }).click();
  await vi.waitFor(() => expect(drawings.change).toHaveBeenCalledWith('b', { text: '突破' }));
  await page.getByRole('button', { name: '退出绘图' }).click();
  expect(drawings.stop).toHaveBeenCalledOnce();
});
