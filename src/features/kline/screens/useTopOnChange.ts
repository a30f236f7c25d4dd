import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Scrolls up when the page goes on with another symbol, not when it is merely returned to. */
export function useTopOnChange(content: RefObject<HTMLElement | null>, name: string) {
  const shown = useRef(name);
  useLayoutEffect(() => {
    if (shown.current === name) return;
    shown.current = name;
    content.current?.closest('.page-scroller')?.scrollTo({ top: 0 });
  }, [content, name]);
}
