/**
 * Runs once the browser has laid out what has just changed, before it is drawn: measuring earlier
 * would hold up everything else. Answers how to call it off.
 */
export function afterLayout(element: Element, run: () => void): () => void {
  // An observer always speaks up about what it begins to watch.
  const laidOut = new ResizeObserver(() => {
    laidOut.disconnect();
    run();
  });
  laidOut.observe(element);
  return () => laidOut.disconnect();
}
