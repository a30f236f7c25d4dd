import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { Carousel } from './Carousel';
import '../styles.css';

const slides = ['One', 'Two'].map((name) => (
  <p key={name} style={{ height: 100 }}>
    {name}
  </p>
));

test('the first slide fills the carousel, wherever that stands on the page', async () => {
  const { getByLabelText, getByText } = await render(
    <main style={{ padding: 40, width: 400 }}>
      <Carousel label="News" slides={slides} />
    </main>,
  );
  const placeOf = (element: Element) => {
    const { x, width } = element.getBoundingClientRect();
    return { x: Math.round(x), width: Math.round(width) };
  };
  await new Promise((done) => setTimeout(done, 200));
  expect(placeOf(getByText('One').element())).toEqual(placeOf(getByLabelText('News').element()));
});
