import { readId, readWholePercent } from '@/lib/assistant';
import { isRecord, ReadError, textOrEmpty } from '@/lib/read';

export type Json = Readonly<Record<string, unknown>>;

interface Joined {
  readonly position: Json;
  /** Sorted by `step_no`, unless they all come from the position's own list. */
  readonly steps: readonly Json[];
}

const listIn = (value: Json, name: string): Json[] => {
  const list = value[name];
  return Array.isArray(list) ? list.filter(isRecord) : [];
};

/**
 * Throws if the list can't be read. A missing or empty list is valid: the assistant then has
 * nothing to advise.
 */
function mustBeReadable(plan: Json, name: string) {
  const sent = plan[name] ?? [];
  const isEmpty = Array.isArray(sent) && sent.length === 0;
  if (!isEmpty && listIn(plan, name).length === 0) throw new ReadError(`an array of ${name}`, sent);
}

const isStep = (item: Json) => 'type' in item || 'action_type' in item || 'step_no' in item;

const byNumber = (steps: readonly Json[]) =>
  steps.toSorted(
    (one, other) => (readWholePercent(one.step_no) ?? 0) - (readWholePercent(other.step_no) ?? 0),
  );

/** The exchange uses two names for this field. */
export const positionIdIn = (item: Json) => readId(item.positionId) ?? readId(item.position_id);
const symbolOf = (item: Json) => textOrEmpty(item.symbol).toUpperCase();

/** Compares the position ids, or the symbols if one of the two has no id. */
function belongsTo(step: Json, position: Json): boolean {
  const ids = [positionIdIn(step), positionIdIn(position)];
  if (!ids.includes(null)) return ids[0] === ids[1];
  return symbolOf(step) !== '' && symbolOf(step) === symbolOf(position);
}

/** A position may contain its own fields and its steps in a list called `items`. */
function joinOne(position: Json): Joined {
  const items = listIn(position, 'items');
  const own = listIn(position, 'steps');
  if (items.length === 0) return { position, steps: own };
  const primary = items.find((item) => !isStep(item)) ?? items[0];
  const inItems = items.flatMap((item) => [
    ...(isStep(item) ? [item] : []),
    ...listIn(item, 'steps'),
  ]);
  return { position: { ...primary, ...position }, steps: byNumber([...own, ...inItems]) };
}

/**
 * Returns the positions with their steps. The exchange sends the steps within the positions or next
 * to them, or it sends a single position.
 */
export function joinSteps(plan: Json): readonly Joined[] {
  const positions = listIn(plan, 'positions');
  if (positions.length > 0) return positions.map(joinOne);
  const items = listIn(plan, 'items');
  const held = items.filter((item) => !isStep(item));
  if (held.length > 0) {
    return held.map(joinOne).map(({ position, steps }) => {
      const beside = items.filter((item) => isStep(item) && belongsTo(item, position));
      return { position, steps: byNumber([...steps, ...beside]) };
    });
  }
  mustBeReadable(plan, 'positions');
  mustBeReadable(plan, 'items');
  return [joinOne(plan)];
}
