import { useLayoutEffect, useRef } from 'react';

/** Time that a user needs to notice that the list has moved. */
const STEADY_AFTER_MS = 300;

/**
 * Returns a function that tells whether a row has been in its place for `STEADY_AFTER_MS`: `const
 * isSteady = useIsRowSteady(ids)`. When a row of a live list disappears, the next one moves up
 * under the finger, and a tap would hit the wrong row. After a rejected tap, further ones are
 * rejected until the user pauses for `STEADY_AFTER_MS`. Doesn't block double taps on a steady row.
 * `VirtualList` has this built in: `ignoresTapsOnMovedRows`.
 */
export function useIsRowSteady(ids: readonly string[]): (id: string) => boolean {
  const positions = useRef<ReadonlyMap<string, { readonly index: number; readonly since: number }>>(
    new Map(),
  );
  useLayoutEffect(() => {
    const previousPositions = positions.current;
    const now = performance.now();
    positions.current = new Map(
      ids.map((id, index) => {
        const previous = previousPositions.get(id);
        // Rows that fill an empty list haven't moved, so they can be tapped immediately.
        const since = previousPositions.size === 0 ? Number.NEGATIVE_INFINITY : now;
        return [id, previous?.index === index ? previous : { index, since }];
      }),
    );
  }, [ids]);
  const rejectedAt = useRef(Number.NEGATIVE_INFINITY);
  return (id) => {
    const now = performance.now();
    const isSteady =
      now - Math.max(positions.current.get(id)?.since ?? 0, rejectedAt.current) > STEADY_AFTER_MS;
    if (!isSteady) rejectedAt.current = now;
    return isSteady;
  };
}
