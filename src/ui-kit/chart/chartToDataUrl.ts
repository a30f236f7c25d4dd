/**
 * Returns the chart as displayed, as the data URL of an image. Returns null if it hasn't been
 * painted yet.
 */
export async function chartToDataUrl(chart: HTMLElement): Promise<string | null> {
  // If the chart has changes to paint, it does so in the same frame, before this callback.
  await new Promise(requestAnimationFrame);
  const layers = [...chart.querySelectorAll('canvas')];
  const [first] = layers;
  const combined = document.createElement('canvas');
  const context = combined.getContext('2d');
  if (!first?.width || !context) return null;
  combined.width = first.width;
  combined.height = first.height;
  for (const layer of layers) context.drawImage(layer, 0, 0);
  return combined.toDataURL();
}
