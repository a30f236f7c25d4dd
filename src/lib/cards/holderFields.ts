interface FieldRule {
  /** Matches a single allowed character. Without it, all characters are allowed. */
  readonly allowed?: RegExp;
  readonly minLength: number;
  readonly maxLength?: number;
}

const NAME: FieldRule = { allowed: /[a-zA-Z ]/, minLength: 2, maxLength: 32 };
const WHOLE_NUMBER = { minLength: 1, maxLength: 10 };

/** Fields that card holders fill in, with the names that the exchange uses. */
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
