/** Says what it accepts: answers the value in its own type, or throws a ReadError. */
export type Reader<T> = (value: unknown) => T;

/** Names the place and the kinds, never the value: it ends up in the log. */
export class ReadError extends Error {
  override readonly name = 'ReadError';
  private readonly problem: string;
  private place = '';

  constructor(expected: string, found: unknown) {
    const problem = `expected ${expected}, found ${kindOf(found)}`;
    super(problem);
    this.problem = problem;
  }

  /** Called by each container on the way out, innermost first. */
  within(step: string | number): this {
    const key = typeof step === 'number' ? `[${step}]` : step;
    this.place = key + (this.place && !this.place.startsWith('[') ? '.' : '') + this.place;
    this.message = `${this.place}: ${this.problem}`;
    return this;
  }
}

function kindOf(value: unknown): string {
  if (value === undefined) return 'nothing';
  if (value === null) return 'null';
  if (value === '') return 'an empty text';
  if (Array.isArray(value)) return 'a list';
  const kinds: Record<string, string> = {
    string: 'another text',
    number: 'a number',
    boolean: 'a flag',
    object: 'a record',
  };
  return kinds[typeof value] ?? typeof value;
}
