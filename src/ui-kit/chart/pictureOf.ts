/** A chart as it is on screen, as an address; null before it has been drawn. */
export async function pictureOf(chart: HTMLElement): Promise<string | null> {
  // The chart draws in the same frame, before.
  await new Promise(requestAnimationFrame);
  const layers = [...chart.querySelectorAll('canvas')];
  const [first] = layers;
  const whole = document.createElement('canvas');
  const context = whole.getContext('2d');
  if (!first?.width || !context) return null;
  whole.width = first.width;
  whole.height = first.height;
  for (const layer of layers) context.drawImage(layer, 0, 0);
  return whole.toDataURL();
}
