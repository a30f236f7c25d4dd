import { useLayoutEffect, useRef } from 'react';

/** Time that a user needs to notice that the list has moved. */
const PAUSE_MS = 300;

/**
 * Returns a function that tells whether a row has been in its place for `PAUSE_MS`: `const isSteady
 * = useIsRowSteady(ids)`. When a row of a live list disappears, the next one moves up under the
 * finger, and a tap would hit the wrong row. After a rejected tap, further ones are rejected until
 * the user pauses for `PAUSE_MS`. Doesn't block double taps on a steady row. `VirtualList` has this
 * built in: `isSteady`.
 */
export function useIsRowSteady(ids: readonly string[]): (id: string) => boolean {
  const places = useRef<ReadonlyMap<string, { readonly index: number; readonly since: number }>>(
    new Map(),
  );
  useLayoutEffect(() => {
    const before = places.current;
    const now = performance.now();
    places.current = new Map(
      ids.map((id, index) => {
        const known = before.get(id);
        // Rows that fill an empty list haven't moved, so they can be tapped immediately.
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
