/*
 * Checks where `SideDockLayout` puts the page and the dock for different sides and obstacles. Each
 * case passes its settings through the context, renders both parts, and compares their measured
 * edges with the expected pixels.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import type { SideDock } from './SideDockContext';
import { SideDockContext } from './SideDockContext';
import { SideDockLayout } from './SideDockLayout';
import '../styles.css';

/** Left, right, top and bottom in pixels. Null if the element isn't displayed. */
type Edges = readonly [number, number, number, number] | null;

/**
 * Takes a position and a size, unlike `Edges`: `box(300, 0, 30, 50)` reaches from 300 to 330
 * across and from 0 to 50 down.
 */
const box = (x: number, y: number, width: number, height: number) =>
  new DOMRect(x, y, width, height);

/** Returns the edges of the page and of the dock. */
async function layOut(settings: SideDock) {
  // Both parts fill the space they get, so their edges are those of the layout's areas.
  const { getByText } = await render(
    <div style={{ height: 400 }}>
      <SideDockContext value={settings}>
        <SideDockLayout
          page={<p style={{ height: '100%' }}>page</p>}
          dock={<nav style={{ height: '100%', width: '100%' }}>dock</nav>}
        />
      </SideDockContext>
    </div>,
  );
  const edgesOf = (text: string): Edges => {
    const element = getByText(text).query();
    if (!element) return null;
    const { left, right, top, bottom } = element.getBoundingClientRect();
    return [left, right, top, bottom];
  };
  return [edgesOf('page'), edgesOf('dock')];
}

// The numbers assume a window 390 pixels wide. A dock on the right spans 310 to 382, 8 from the
// window's edge and 8 from the page, which ends at 302. It ends at 388, 12 above the bottom of the
// 400 pixel frame. An obstacle that ends at 50 on the dock's side moves its top to 50 + 8 = 58,
// while the one on the left, down to 200, has no effect. If the side is covered down to 390, the
// dock keeps 64 pixels, from 324 to 388.
test.each<[string, SideDock, [page: Edges, dock: Edges]]>([
  ['no dock', { side: 'none', obstacles: [] }, [[0, 390, 0, 400], null]],
  [
    'dock on the left',
    { side: 'left', obstacles: [] },
    [
      [88, 390, 0, 400],
      [8, 80, 8, 388],
    ],
  ],
  [
    'dock on the right',
    { side: 'right', obstacles: [] },
    [
      [0, 302, 0, 400],
      [310, 382, 8, 388],
    ],
  ],
  [
    'dock below the elements that cover its side',
    { side: 'right', obstacles: [box(300, 0, 30, 50), box(0, 0, 50, 200)] },
    [
      [0, 302, 0, 400],
      [310, 382, 58, 388],
    ],
  ],
  [
    'dock with its minimum height if its whole side is covered',
    { side: 'left', obstacles: [box(0, 0, 390, 390)] },
    [
      [88, 390, 0, 400],
      [8, 80, 324, 388],
    ],
  ],
])('places the page and the dock: %s', async (_, settings, edges) => {
  expect(await layOut(settings)).toEqual(edges);
});
