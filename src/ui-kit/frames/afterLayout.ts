/**
 * Calls `run` after the browser's next layout, before it paints. Measuring earlier would force an
 * extra layout. Returns the function that cancels the call.
 */
export function afterLayout(element: Element, run: () => void): () => void {
  // A `ResizeObserver` always reports an element that it starts to observe.
  const observer = new ResizeObserver(() => {
    observer.disconnect();
    run();
  });
  observer.observe(element);
  return () => observer.disconnect();
}
