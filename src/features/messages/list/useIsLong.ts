import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

/** Whether the text in the element is cut when it is folded. It may change with the width. */
export function useIsLong(isOpen: boolean): [RefObject<HTMLDivElement | null>, boolean] {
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
