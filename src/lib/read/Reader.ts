/** Checks a value from a response. Returns it with its type, or throws a `ReadError`. */
export type Reader<T> = (value: unknown) => T;

/**
 * The message contains the path and the types, but never the value, because it is written to the
 * log.
 */
export class ReadError extends Error {
  override readonly name = 'ReadError';
  private readonly problem: string;
  private path = '';

  constructor(expected: string, found: unknown) {
    const problem = `expected ${expected}, found ${kindOf(found)}`;
    super(problem);
    this.problem = problem;
  }

  /** Adds a step to the path. Called by each container, from the inside out. */
  within(step: string | number): this {
    const key = typeof step === 'number' ? `[${step}]` : step;
    this.path = key + (this.path && !this.path.startsWith('[') ? '.' : '') + this.path;
    this.message = `${this.path}: ${this.problem}`;
    return this;
  }
}

function kindOf(value: unknown): string {
  if (value === undefined) return 'undefined';
  if (value === null) return 'null';
  if (value === '') return 'an empty string';
  if (Array.isArray(value)) return 'an array';
  const kinds: Record<string, string> = {
    string: 'a string',
    number: 'a number',
    boolean: 'a boolean',
    object: 'an object',
  };
  return kinds[typeof value] ?? typeof value;
}
