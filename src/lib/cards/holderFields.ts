interface FieldRule {
  /** The only characters that it takes. */
  readonly allowed?: RegExp;
  readonly minLength: number;
  readonly maxLength?: number;
}

const NAME: FieldRule = { allowed: /[a-zA-Z ]/, minLength: 2, maxLength: 32 };
const WHOLE_NUMBER = { minLength: 1, maxLength: 10 };

/** What holders write themselves, under the exchange's own names. */
export const HOLDER_FIELDS = {
  firstName: NAME,
  lastName: NAME,
  mobile: { allowed: /[0-9]/, minLength: 5, maxLength: 20 },
  email: { minLength: 5, maxLength: 50 },
  address: { minLength: 1 },
  postCode: { allowed: /[a-zA-Z0-9]/, minLength: 2, maxLength: 15 },
  accountPurpose: { allowed: /[a-zA-Z ]/, minLength: 5, maxLength: 50 },
  annualSalary: WHOLE_NUMBER,
  expectedMonthlyVolume: WHOLE_NUMBER,
  idNumber: { minLength: 2, maxLength: 50 },
  ssn: { minLength: 0 },
} as const satisfies Record<string, FieldRule>;

export type HolderField = keyof typeof HOLDER_FIELDS;

export const isLongEnough = (field: HolderField, text: string): boolean =>
  text.length >= HOLDER_FIELDS[field].minLength;
