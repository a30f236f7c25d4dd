/** The layers of the chart inside `element` as one picture, as an address; null before it is drawn. */
export function pictureOfChart(element: HTMLElement): string | null {
  const layers = [...element.querySelectorAll('canvas')];
  const [first] = layers;
  const whole = document.createElement('canvas');
  const context = whole.getContext('2d');
  if (!first?.width || !context) return null;
  whole.width = first.width;
  whole.height = first.height;
  for (const layer of layers) context.drawImage(layer, 0, 0);
  return whole.toDataURL();
}
