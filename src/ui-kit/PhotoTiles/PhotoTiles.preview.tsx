import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { PhotoTiles } from './PhotoTiles';

const drawing = (number: number) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="hsl(${number * 70} 70% 60%)" d="M0 0h9v9H0z"/></svg>`,
  )}`;

function Photos() {
  const [photos, setPhotos] = useState([drawing(1), drawing(2)]);
  return (
    <PhotoTiles
      photos={photos}
      maxPhotos={4}
      addLabel="Add a photo"
      onAdd={() => setPhotos([...photos, drawing(Date.now())])}
      onRemove={(removed) => setPhotos(photos.filter((photo) => photo !== removed))}
    />
  );
}

const preview: Preview = { 'four at most': Photos };

export default preview;
