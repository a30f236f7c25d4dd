/*
 * Samples of `Carousel`: full-width slides that turn by themselves, narrower ones beside their
 * neighbours, and a single slide that stays still.
 */
import type { Preview } from '../preview/Preview';
import { Carousel } from './Carousel';

/**
 * The text doubles as the key, which is what `currentKey="Two"` refers to.
 */
const slide = (text: string) => (
  <p key={text} className="grid h-full place-items-center bg-fill">
    {text}
  </p>
);

const preview: Preview = {
  'three slides': (
    <Carousel label="Slides" slides={['One', 'Two', 'Three'].map(slide)} className="h-25" />
  ),
  'slides beside their neighbours': (
    <Carousel
      label="Cards"
      slides={['One', 'Two', 'Three'].map(slide)}
      slideWidth={0.8}
      currentKey="Two"
      className="h-25"
    />
  ),
  'one slide': <Carousel label="Slides" slides={[slide('One')]} className="h-25" />,
};

export default preview;
