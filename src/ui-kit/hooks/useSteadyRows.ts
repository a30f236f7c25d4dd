import { useLayoutEffect, useRef } from 'react';

/** What the eye and the finger need to follow a list that has moved. */
const PAUSE = 500;

/**
 * For buttons that can't be taken back: when a row goes, the next one moves up under the finger.
 * `const isSteady = useSteadyRows(ids)` answers whether a row has been at its place for a moment.
 */
export function useSteadyRows(ids: readonly string[]): (id: string) => boolean {
  const places = useRef<ReadonlyMap<string, { readonly index: number; readonly since: number }>>(
    new Map(),
  );
  useLayoutEffect(() => {
    const before = places.current;
    const now = performance.now();
    places.current = new Map(
      ids.map((id, index) => {
        const known = before.get(id);
        // The first rows on screen were nowhere else before.
        const since = before.size === 0 ? Number.NEGATIVE_INFINITY : now;
        return [id, known?.index === index ? known : { index, since }];
      }),
    );
  }, [ids]);
  return (id) => performance.now() - (places.current.get(id)?.since ?? 0) > PAUSE;
}
