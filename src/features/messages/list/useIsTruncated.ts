import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns a ref for the text's container, and whether the collapsed text is cut off. Updates when
 * the width changes.
 */
export function useIsTruncated(isOpen: boolean): [RefObject<HTMLDivElement | null>, boolean] {
  const place = useRef<HTMLDivElement>(null);
  const [isLong, setIsLong] = useState(false);
  useLayoutEffect(() => {
    const text = place.current?.firstElementChild;
    if (!text || isOpen) return;
    const size = new ResizeObserver(() => setIsLong(text.scrollHeight > text.clientHeight + 1));
    size.observe(text);
    return () => size.disconnect();
  }, [isOpen]);
  return [place, isLong];
}
