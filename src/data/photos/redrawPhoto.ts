export interface PhotoLimits {
  /** In pixels; a larger photo is drawn smaller, in its own proportions. */
  readonly width: number;
  readonly height: number;
  readonly bytes: number;
}

const QUALITIES = [0.85, 0.7, 0.55, 0.4, 0.25];

const blobOf = (canvas: HTMLCanvasElement, type: string, quality?: number) =>
  new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality));

/** A canvas without transparency: JPEG would show it black. */
function draw(photo: ImageBitmap, { width, height }: PhotoLimits, isOpaque: boolean) {
  const scale = Math.min(1, width / photo.width, height / photo.height);
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(photo.width * scale));
  canvas.height = Math.max(1, Math.round(photo.height * scale));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('No canvas to draw the photo on');
  if (isOpaque) {
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
  }
  context.drawImage(photo, 0, 0, canvas.width, canvas.height);
  return canvas;
}

/**
 * The same picture without what phones write into their photos: where and when they were taken, and
 * with what. Fails with what is no picture, or can't be made small enough.
 */
export async function redrawPhoto(photo: Blob, limits: PhotoLimits): Promise<File> {
  const bitmap = await createImageBitmap(photo);
  try {
    if (photo.type === 'image/png') {
      const png = await blobOf(draw(bitmap, limits, false), 'image/png');
      if (png && png.size <= limits.bytes) return new File([png], 'photo.png', { type: png.type });
    }
    const canvas = draw(bitmap, limits, true);
    for (const quality of QUALITIES) {
      const jpeg = await blobOf(canvas, 'image/jpeg', quality);
      if (jpeg && jpeg.size <= limits.bytes) {
        return new File([jpeg], 'photo.jpg', { type: jpeg.type });
      }
    }
  } finally {
    bitmap.close();
  }
  throw new Error('The photo stays too large');
}
