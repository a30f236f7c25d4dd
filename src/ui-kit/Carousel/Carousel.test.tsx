import { Activity } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { Carousel } from './Carousel';
import '../styles.css';

const slides = ['One', 'Two'].map((name) => (
  <p key={name} style={{ height: 100 }}>
    {name}
  </p>
));

const placeOf = (element: Element) => {
  const { x, width } = element.getBoundingClientRect();
  return { x: Math.round(x), width: Math.round(width) };
};

test('the first slide fills the carousel, wherever that stands on the page', async () => {
  const { getByLabelText, getByText } = await render(
    <main style={{ padding: 40, width: 400 }}>
      <Carousel label="News" slides={slides} />
    </main>,
  );
  await new Promise((done) => setTimeout(done, 200));
  expect(placeOf(getByText('One').element())).toEqual(placeOf(getByLabelText('News').element()));
});

test('the slide that was shown is still there when another page has covered it', async () => {
  const page = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <div style={{ width: 400 }}>
        <Carousel label="Cards" slides={slides} share={0.8} />
      </div>
    </Activity>
  );
  const { getByText, getByRole, rerender } = await render(page('visible'));
  await getByRole('button', { name: 'Cards 2' }).click();
  const second = () => placeOf(getByText('Two').element());
  await expect.poll(second).toEqual({ x: 40, width: 320 });
  await rerender(page('hidden'));
  await rerender(page('visible'));
  await expect.poll(second).toEqual({ x: 40, width: 320 });
});
