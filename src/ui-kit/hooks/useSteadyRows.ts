import { useLayoutEffect, useRef } from 'react';

/** What the eye and the finger need to follow a list that has moved. */
const PAUSE_MS = 300;

/**
 * When a row of a live list goes, the next one moves up under the finger. `const isSteady =
 * useSteadyRows(ids)` answers a tap on a row: whether that has been at its place for a moment. Taps that
 * go on and on are all meant for the row before. `VirtualList` has it built in: `isSteady`.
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
  const refused = useRef(Number.NEGATIVE_INFINITY);
  return (id) => {
    const now = performance.now();
    const isSteady = now - Math.max(places.current.get(id)?.since ?? 0, refused.current) > PAUSE_MS;
    if (!isSteady) refused.current = now;
    return isSteady;
  };
}
