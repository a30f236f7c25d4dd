/** A notification's data. It comes from outside: whoever uses a field checks it first. */
export type PushData = Readonly<Record<string, unknown>>;

const isRecord = (value: unknown): value is PushData =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** From a record or its JSON text; null when there is none, an error for anything else. */
export function readPushData(data: unknown): PushData | null {
  const value: unknown = typeof data === 'string' ? JSON.parse(data || 'null') : (data ?? null);
  if (value === null || isRecord(value)) return value;
  throw new TypeError('Notification data is not a record');
}

/** Lifts the sender's own fields ("extras", a record or its JSON text) over the service's. */
export function flattenPushData(data: PushData): PushData {
  try {
    return { ...data, ...readPushData(data.extras) };
  } catch {
    return data;
  }
}
