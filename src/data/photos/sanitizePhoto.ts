export interface PhotoLimits {
  /** In pixels. Larger photos are scaled down, and keep their proportions. */
  readonly width: number;
  readonly height: number;
  readonly bytes: number;
  /**
   * Whether the exchange accepts only PNG. Photos with too many bytes are then scaled down further.
   */
  readonly isPngOnly?: boolean;
}

const JPEG_QUALITIES = [0.85, 0.7, 0.55, 0.4, 0.25];

const toBlob = (canvas: HTMLCanvasElement, type: string, quality?: number) =>
  new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality));

const SVG = 'image/svg+xml';

/** Loads an SVG as an image element, as `createImageBitmap` doesn't support SVG. */
async function loadSvg(svg: Blob): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = URL.createObjectURL(svg);
  try {
    await image.decode();
    return image;
  } finally {
    URL.revokeObjectURL(image.src);
  }
}

/**
 * Draws the picture on a canvas, scaled to the limits. `isOpaque` adds a white background, because
 * transparent areas would be black in a JPEG.
 */
function draw(
  photo: ImageBitmap | HTMLImageElement,
  limits: PhotoLimits,
  { isOpaque }: { readonly isOpaque: boolean },
) {
  const fittingScale = Math.min(limits.width / photo.width, limits.height / photo.height);
  // Only vector graphics, which are loaded as image elements, can be enlarged without loss.
  const scale = photo instanceof HTMLImageElement ? fittingScale : Math.min(1, fittingScale);
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(photo.width * scale));
  canvas.height = Math.max(1, Math.round(photo.height * scale));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser provides no canvas context');
  if (isOpaque) {
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
  }
  context.drawImage(photo, 0, 0, canvas.width, canvas.height);
  return canvas;
}

async function toPng(
  picture: ImageBitmap | HTMLImageElement,
  limits: PhotoLimits,
): Promise<File | null> {
  const canvas = draw(picture, limits, { isOpaque: false });
  const png = await toBlob(canvas, 'image/png');
  if (!png) return null;
  if (png.size <= limits.bytes) return new File([png], 'photo.png', { type: png.type });
  if (!limits.isPngOnly || Math.min(canvas.width, canvas.height) === 1) return null;
  const scale = Math.min(0.9, Math.sqrt(limits.bytes / png.size));
  const { width, height } = canvas;
  return toPng(picture, { ...limits, width: width * scale, height: height * scale });
}

/**
 * Returns the picture without the metadata that phones add, such as the place, the time and the
 * device. Throws if the file isn't a picture or can't be made small enough.
 */
export async function sanitizePhoto(photo: Blob, limits: PhotoLimits): Promise<File> {
  const isSvg = photo.type === SVG;
  const picture = await (isSvg ? loadSvg(photo) : createImageBitmap(photo));
  try {
    if (limits.isPngOnly || isSvg || photo.type === 'image/png') {
      const png = await toPng(picture, limits);
      if (png) return png;
      if (limits.isPngOnly) throw new Error('The photo is too large, even as the smallest PNG');
    }
    const canvas = draw(picture, limits, { isOpaque: true });
    for (const quality of JPEG_QUALITIES) {
      const jpeg = await toBlob(canvas, 'image/jpeg', quality);
      if (jpeg && jpeg.size <= limits.bytes) {
        return new File([jpeg], 'photo.jpg', { type: jpeg.type });
      }
    }
  } finally {
    if (picture instanceof ImageBitmap) picture.close();
  }
  throw new Error('The photo is too large, even at the lowest quality');
}
