/*
 * Checks where the slides of a `Carousel` really are, by measuring them in a browser while it
 * rests, turns, is dragged, is hidden or gets another slide. The library moves slides over time,
 * so the tests poll or wait before they measure, except where a wrong position must not appear
 * even briefly.
 */
import { Activity } from 'react';
import { expect, onTestFinished, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { Carousel } from './Carousel';
import '../styles.css';

const slide = (name: string) => (
  <p key={name} style={{ height: 100 }}>
    {name}
  </p>
);
const slides = ['One', 'Two'].map(slide);

/**
 * Rounded to whole pixels, so that fractions from layout don't fail an exact comparison.
 */
const boxOf = (element: Element) => {
  const { x, width } = element.getBoundingClientRect();
  return { x: Math.round(x), width: Math.round(width) };
};

// The padding moves the carousel away from the page's edge, so a slide placed relative to the page
// instead of the carousel would be off.
test('fills the carousel with the first slide, wherever the carousel is on the page', async () => {
  const { getByLabelText, getByText } = await render(
    <main style={{ padding: 40, width: 400 }}>
      <Carousel label="News" slides={slides} />
    </main>,
  );
  await new Promise((done) => setTimeout(done, 200));
  expect(boxOf(getByText('One').element())).toEqual(boxOf(getByLabelText('News').element()));
});

// `Activity` runs the effects' cleanup when it hides the page and runs them again when it shows
// it, while the state, and so the current key, is kept.
test('shows the same slide again after another page has covered the carousel', async () => {
  const page = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <div style={{ width: 400 }}>
        <Carousel label="Cards" slides={slides} slideWidth={0.8} />
      </div>
    </Activity>
  );
  const { getByText, getByRole, rerender } = await render(page('visible'));
  await getByRole('button', { name: 'Cards 2' }).click();
  const second = () => boxOf(getByText('Two').element());
  // A slide is 0.8 × 400 = 320 pixels wide and centred, which leaves (400 − 320) / 2 = 40 on each
  // side. Polling also waits until the slide has grown from its smaller size as a neighbour.
  await expect.poll(second).toEqual({ x: 40, width: 320 });
  await rerender(page('hidden'));
  await rerender(page('visible'));
  await expect.poll(second).toEqual({ x: 40, width: 320 });
});

test.each([0.8, 1])(
  'keeps the slide in place if one is added before it, with slides that fill %s of the width',
  async (share) => {
    const carousel = (...names: string[]) => (
      <div style={{ width: 400 }}>
        <Carousel label="Cards" slides={names.map(slide)} slideWidth={share} />
      </div>
    );
    const { getByText, rerender } = await render(carousel('One', 'Two'));
    const first = () => boxOf(getByText('One').element());
    const place = first();
    // Gives the library time to start before the slides change.
    await new Promise((done) => setTimeout(done, 100));
    await rerender(carousel('New', 'One', 'Two'));
    // Measured without waiting, since the carousel must correct its position before the browser
    // paints. The second check, 300 ms later, catches a shift that comes afterwards.
    expect(first()).toEqual(place);
    await new Promise((done) => setTimeout(done, 300));
    expect(first()).toEqual(place);
  },
);

test.each(['ltr', 'rtl'])(
  'stops a turning slide when a finger touches it, and then moves it with the finger: %s',
  async (direction) => {
    // Set before rendering, because the carousel reads the direction while it renders.
    document.dir = direction;
    onTestFinished(() => {
      document.dir = '';
    });
    const { getByLabelText, getByText } = await render(
      <div style={{ width: 400 }}>
        <Carousel label="News" slides={slides} />
      </div>,
    );
    const sign = direction === 'rtl' ? -1 : 1;
    const view = getByLabelText('News').element().getBoundingClientRect();
    // Distance from the carousel's edge in reading direction, so the same numbers hold both ways:
    // the waiting second slide is at x = 400 or, from right to left, at −400 × −1 = 400.
    const offsetOf = (text: string) =>
      (getByText(text).element().getBoundingClientRect().x - view.x) * sign;
    // Waits for the automatic turn and catches it midway. The short interval matters, as the glide
    // lasts only 800 ms.
    await expect.poll(() => offsetOf('Two'), { interval: 16 }).toBeLessThan(300);
    expect(offsetOf('Two') - offsetOf('One')).toBeCloseTo(400, 0);

    const track = getByText('Two').element();
    const dispatchMouseEvent = (type: string, clientX: number) =>
      track.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX, clientY: 50 }));
    // The carousel stops its glide on `pointerdown`, while the mouse events drive the library's
    // own dragging. Both are needed to imitate a finger.
    track.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    dispatchMouseEvent('mousedown', 200);
    const offsetAtTouch = offsetOf('Two');
    // Makes sure that the glide was still under way, otherwise the next checks would prove
    // nothing.
    expect(offsetAtTouch).toBeGreaterThan(20);
    await new Promise((done) => setTimeout(done, 300));
    expect(offsetOf('Two')).toBeCloseTo(offsetAtTouch, 0);
    expect(offsetOf('Two') - offsetOf('One')).toBeCloseTo(400, 0);
    // Drags 100 pixels back towards the first slide: from 200 to 300, or to 100 from right to
    // left. On release the first slide settles in place.
    dispatchMouseEvent('mousemove', 200 + 100 * sign);
    await expect.poll(() => offsetOf('Two')).toBeGreaterThan(offsetAtTouch + 50);
    dispatchMouseEvent('mouseup', 200 + 100 * sign);
    await expect.poll(() => offsetOf('One')).toBeCloseTo(0, 0);
  },
);

test("doesn't turn automatically while a slide has the keyboard focus", async () => {
  const { getByRole, getByText } = await render(
    <div style={{ width: 400 }}>
      <Carousel
        label="Offers"
        slides={['One', 'Two'].map((name) => (
          <button type="button" key={name}>
            {name}
          </button>
        ))}
      />
    </div>,
  );
  const place = boxOf(getByText('One').element()).x;
  // Focused by script, because a click would count as a touch, which stops the turning too.
  (getByRole('button', { name: 'One' }).element() as HTMLElement).focus();
  // Longer than the four seconds between turns. A turn would also make this slide inert and take
  // the focus from its button.
  await new Promise((done) => setTimeout(done, 5_500));
  expect(boxOf(getByText('One').element()).x).toBe(place);
  expect(document.activeElement?.textContent).toBe('One');
});
