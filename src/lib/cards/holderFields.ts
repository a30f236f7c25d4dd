interface FieldRule {
  /** The only characters that it takes. */
  readonly takes?: RegExp;
  readonly least: number;
  readonly most?: number;
}

/** What holders write themselves, under the exchange's own names. */
const FIELDS = {
  firstName: { takes: /[a-zA-Z ]/g, least: 2, most: 32 },
  lastName: { takes: /[a-zA-Z ]/g, least: 2, most: 32 },
  mobile: { takes: /[0-9]/g, least: 5, most: 20 },
  email: { least: 5, most: 50 },
  address: { least: 1 },
  postCode: { takes: /[a-zA-Z0-9]/g, least: 2, most: 15 },
  accountPurpose: { takes: /[a-zA-Z ]/g, least: 5, most: 50 },
  annualSalary: { takes: /[0-9]/g, least: 1, most: 10 },
  expectedMonthlyVolume: { takes: /[0-9]/g, least: 1, most: 10 },
  idNumber: { least: 2, most: 50 },
  ssn: { least: 0 },
} as const satisfies Record<string, FieldRule>;

export type HolderField = keyof typeof FIELDS;

/** An address on a personal card is printed in plain letters. */
const PLAIN_ADDRESS = /[A-Za-z0-9\- ]/g;

/** What stays of a text that is typed or pasted. */
export function takenBy(field: HolderField, typed: string, isPersonal = false): string {
  const { takes, most }: FieldRule = FIELDS[field];
  const allowed = field === 'address' && isPersonal ? PLAIN_ADDRESS : takes;
  const taken = allowed ? (typed.match(allowed) ?? []).join('') : typed;
  return taken.slice(0, most);
}

export const isLongEnough = (field: HolderField, text: string): boolean =>
  text.length >= FIELDS[field].least;
