/** Another language, text size or number behind a label moves every tab after it. */
export function watchTabSizes(bar: HTMLElement, onChange: () => void): () => void {
  // An observer speaks up once about what it begins to watch.
  let isFirst = true;
  const sizes = new ResizeObserver(() => {
    if (!isFirst) onChange();
    isFirst = false;
  });
  for (const tab of bar.querySelectorAll('[role=tab]')) sizes.observe(tab);
  return () => sizes.disconnect();
}
