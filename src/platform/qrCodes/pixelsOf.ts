/** Rectangle in pixels of the original picture. */
export interface Area {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/**
 * Returns the pixels of a part of a picture, scaled down if its longer side exceeds `maxPixels`
 * pixels.
 */
export function pixelsOf(picture: CanvasImageSource, area: Area, maxPixels: number): ImageData {
  const scale = Math.min(1, maxPixels / Math.max(area.width, area.height));
  const width = Math.max(1, Math.round(area.width * scale));
  const height = Math.max(1, Math.round(area.height * scale));
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('The browser provides no canvas context');
  context.drawImage(picture, area.x, area.y, area.width, area.height, 0, 0, width, height);
  return context.getImageData(0, 0, width, height);
}
