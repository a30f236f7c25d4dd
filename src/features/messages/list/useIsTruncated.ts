import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns a ref for the text's container, and whether the collapsed text is cut off. Updates when
 * the width changes.
 */
export function useIsTruncated(isOpen: boolean): [RefObject<HTMLDivElement | null>, boolean] {
  const container = useRef<HTMLDivElement>(null);
  const [isTruncated, setIsTruncated] = useState(false);
  useLayoutEffect(() => {
    const text = container.current?.firstElementChild;
    if (!text || isOpen) return;
    const observer = new ResizeObserver(() =>
      setIsTruncated(text.scrollHeight > text.clientHeight + 1),
    );
    observer.observe(text);
    return () => observer.disconnect();
  }, [isOpen]);
  return [container, isTruncated];
}
