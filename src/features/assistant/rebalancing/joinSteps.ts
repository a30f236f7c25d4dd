import { readId, readWholePercent } from '@/lib/assistant';
import { isRecord, ReadError, textOrEmpty } from '@/lib/read';

export type JsonObject = Readonly<Record<string, unknown>>;

interface PositionWithSteps {
  readonly position: JsonObject;
  /** Sorted by `step_no`, unless they all come from the position's own list. */
  readonly steps: readonly JsonObject[];
}

const listIn = (value: JsonObject, name: string): JsonObject[] => {
  const list = value[name];
  return Array.isArray(list) ? list.filter(isRecord) : [];
};

/**
 * Throws if the list can't be read. A missing or empty list is valid: the assistant then has
 * nothing to advise.
 */
function assertReadableList(plan: JsonObject, name: string) {
  const list = plan[name] ?? [];
  const isEmpty = Array.isArray(list) && list.length === 0;
  if (!isEmpty && listIn(plan, name).length === 0) throw new ReadError(`an array of ${name}`, list);
}

const isStep = (item: JsonObject) => 'type' in item || 'action_type' in item || 'step_no' in item;

const sortByNumber = (steps: readonly JsonObject[]) =>
  steps.toSorted(
    (one, other) => (readWholePercent(one.step_no) ?? 0) - (readWholePercent(other.step_no) ?? 0),
  );

/** The exchange uses two names for this field. */
export const positionIdIn = (item: JsonObject) =>
  readId(item.positionId) ?? readId(item.position_id);
const symbolOf = (item: JsonObject) => textOrEmpty(item.symbol).toUpperCase();

/** Compares the position IDs, or the symbols if one of the two has no ID. */
function belongsTo(step: JsonObject, position: JsonObject): boolean {
  const ids = [positionIdIn(step), positionIdIn(position)];
  if (!ids.includes(null)) return ids[0] === ids[1];
  return symbolOf(step) !== '' && symbolOf(step) === symbolOf(position);
}

/** A position may contain its own fields and its steps in a list called `items`. */
function joinPosition(position: JsonObject): PositionWithSteps {
  const items = listIn(position, 'items');
  const ownSteps = listIn(position, 'steps');
  if (items.length === 0) return { position, steps: ownSteps };
  const ownFields = items.find((item) => !isStep(item)) ?? items[0];
  const itemSteps = items.flatMap((item) => [
    ...(isStep(item) ? [item] : []),
    ...listIn(item, 'steps'),
  ]);
  return {
    position: { ...ownFields, ...position },
    steps: sortByNumber([...ownSteps, ...itemSteps]),
  };
}

/**
 * Returns the positions with their steps. The exchange sends the steps within the positions or next
 * to them, or it sends a single position.
 */
export function joinSteps(plan: JsonObject): readonly PositionWithSteps[] {
  const positions = listIn(plan, 'positions');
  if (positions.length > 0) return positions.map(joinPosition);
  const items = listIn(plan, 'items');
  const positionItems = items.filter((item) => !isStep(item));
  if (positionItems.length > 0) {
    return positionItems.map(joinPosition).map(({ position, steps }) => {
      const separateSteps = items.filter((item) => isStep(item) && belongsTo(item, position));
      return { position, steps: sortByNumber([...steps, ...separateSteps]) };
    });
  }
  assertReadableList(plan, 'positions');
  assertReadableList(plan, 'items');
  return [joinPosition(plan)];
}
