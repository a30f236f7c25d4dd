import { EMAIL_PATTERN } from '@/data/auth';
import { type CardCosts, type HolderField, isLongEnough } from '@/lib/cards';
import { toNumericId } from '@/lib/read';
import { type CardTypeDetail, type HolderFields, readHolderFields } from './CardTypeDetail';

/** Returns the holder's data from the exchange, or null for the first card of this type. */
export const holderFieldsOf = ({ holderCardVo }: CardTypeDetail): HolderFields | null =>
  holderCardVo && readHolderFields(holderCardVo);

export const initialHolderFields = (type: CardTypeDetail): HolderFields =>
  holderFieldsOf(type) ?? readHolderFields({});

/**
 * Returns whether the exchange has no data about the holder. It may have some even before it
 * creates the holder, see `isHolderCreated`.
 */
export const hasNoHolderData = (type: CardTypeDetail): boolean =>
  Object.values(initialHolderFields(type)).every((text) => text === '');

/** Displayed and sent until the user types something else. */
export const DEFAULT_ANSWERS = {
  accountPurpose: 'Living Expense',
  annualSalary: '30000',
  expectedMonthlyVolume: '1000',
} as const;

export type DefaultAnswerField = keyof typeof DEFAULT_ANSWERS;
const DEFAULT_ANSWER_FIELDS = Object.keys(DEFAULT_ANSWERS) as DefaultAnswerField[];

const areLongEnough = (fields: HolderFields, names: readonly HolderField[]) =>
  names.every((name) => isLongEnough(name, fields[name]));

const areFilledIn = (fields: HolderFields, names: readonly (keyof HolderFields)[]) =>
  names.every((name) => fields[name] !== '');

const hasContactDetails = (fields: HolderFields) =>
  areLongEnough(fields, ['firstName', 'lastName', 'mobile', 'email', 'address', 'postCode']) &&
  areFilledIn(fields, ['birthday', 'areaCode', 'country']) &&
  EMAIL_PATTERN.test(fields.email);

/** Returns whether the data for a business card is complete. */
export const isBusinessStepComplete = (fields: HolderFields) =>
  hasContactDetails(fields) && areFilledIn(fields, ['town']);

/** Returns whether the first step for a personal card is complete. */
export const isPersonalStepComplete = (fields: HolderFields) =>
  hasContactDetails(fields) &&
  areFilledIn(fields, ['gender', 'occupation']) &&
  areLongEnough(
    fields,
    DEFAULT_ANSWER_FIELDS.filter((name) => fields[name]),
  );

/**
 * Returns whether the second step for a personal card is complete: the identity document and its
 * photos.
 */
export const isDocumentStepComplete = (fields: HolderFields) =>
  areLongEnough(fields, ['idNumber']) &&
  areFilledIn(fields, ['nationality', 'idType', 'idIssueDate', 'idExpiryDate']) &&
  areFilledIn(fields, ['idFrontIdUrl', 'idBackIdUrl', 'idHoldIdUrl']);

/**
 * Returns whether the single-page form is complete. It requires fewer fields, and no mobile number.
 */
export const isSinglePageComplete = (fields: HolderFields) =>
  areFilledIn(fields, ['areaCode', 'firstName', 'lastName', 'postCode', 'country', 'town']) &&
  areFilledIn(fields, ['address', 'birthday']) &&
  EMAIL_PATTERN.test(fields.email);

const PERSON_FIELDS = [
  'firstName',
  'lastName',
  'birthday',
  'areaCode',
  'mobile',
  'email',
  'country',
  'town',
  'address',
  'postCode',
] as const satisfies readonly (keyof HolderFields)[];

/** Photos are compared by ID, because their URLs can change. */
const PERSONAL_CARD_FIELDS = [
  'gender',
  'occupation',
  'accountPurpose',
  'annualSalary',
  'expectedMonthlyVolume',
  'nationality',
  'idType',
  'idNumber',
  'idIssueDate',
  'idExpiryDate',
  'ssn',
  'idFrontId',
  'idBackId',
  'idHoldId',
] as const satisfies readonly (keyof HolderFields)[];

export type ComparedField = (typeof PERSON_FIELDS | typeof PERSONAL_CARD_FIELDS)[number];

/**
 * Returns the fields in which the holder at the exchange differs from what the user has typed. That
 * happens if an earlier request has arrived after all. Fields that the exchange leaves out are
 * ignored.
 */
export function findHolderDifferences(
  type: CardTypeDetail,
  typedFields: HolderFields,
  isPersonal: boolean,
): readonly ComparedField[] {
  // Card issuers write names in capital letters.
  const normalize = (text: string) => text.trim().toUpperCase();
  const comparedFields: readonly ComparedField[] = isPersonal
    ? [...PERSON_FIELDS, ...PERSONAL_CARD_FIELDS]
    : PERSON_FIELDS;
  return comparedFields.filter((name) => {
    const storedValue = type.holderCardVo?.[name];
    const defaultAnswer = (DEFAULT_ANSWERS as Partial<HolderFields>)[name] ?? '';
    return storedValue && normalize(storedValue) !== normalize(typedFields[name] || defaultAnswer);
  });
}

const personOf = (fields: HolderFields) => ({
  firstName: fields.firstName,
  lastName: fields.lastName,
  birthday: fields.birthday,
  areaCode: fields.areaCode,
  mobile: fields.mobile,
  email: fields.email,
  country: fields.country,
  town: fields.town || null,
  address: fields.address,
  postCode: fields.postCode,
});

const parseWholeNumber = (text: string) => (/^\d+$/.test(text) ? Number(text) : 0);

/** Some fields have different names in requests and in responses. */
const personalCardDataOf = (fields: HolderFields, { ip, holderCardVo }: CardTypeDetail) => ({
  gender: fields.gender,
  occupation: fields.occupation,
  accountPurpose: fields.accountPurpose || DEFAULT_ANSWERS.accountPurpose,
  annualSalary: parseWholeNumber(fields.annualSalary || DEFAULT_ANSWERS.annualSalary),
  expectedMonthlyVolume: parseWholeNumber(
    fields.expectedMonthlyVolume || DEFAULT_ANSWERS.expectedMonthlyVolume,
  ),
  ipAddress: ipAddressOrPlaceholder(ip),
  nationality: fields.nationality,
  idType: fields.idType,
  idNumber: fields.idNumber,
  issueDate: fields.idIssueDate,
  idNoExpiryDate: fields.idExpiryDate,
  ssn: fields.ssn,
  idFrontId: fields.idFrontId,
  idFrontUrl: fields.idFrontIdUrl,
  idBackId: fields.idBackId,
  idBackIdUrl: fields.idBackIdUrl,
  idHoldId: fields.idHoldId,
  idHoldIdUrl: fields.idHoldIdUrl,
  merchantOrderNo: holderCardVo?.merchantOrderNo ?? '',
});

/** Returns the user's IP address as the exchange sees it, or a placeholder. */
export const ipAddressOrPlaceholder = (ip: string) => ip || '127.0.0.1';

/** Returns the body of `saveHolderInfo`. Only personal cards require identity documents. */
export const holderBody = (type: CardTypeDetail, fields: HolderFields, isPersonal: boolean) => ({
  holderId: holderIdOf(type),
  cardTypeId: toNumericId(type.cardTypeId),
  ...personOf(fields),
  cardModel: type.cardModel,
  ...(isPersonal && personalCardDataOf(fields, type)),
});

const NO_HOLDER_ID = '-1';

/** Returns whether the exchange has created the holder. Until then, all data can be changed. */
export const isHolderCreated = ({ holderCardVo }: CardTypeDetail): boolean =>
  (holderCardVo?.holderId ?? NO_HOLDER_ID) !== NO_HOLDER_ID;

const holderIdOf = (type: CardTypeDetail): string | number | null =>
  isHolderCreated(type) ? toNumericId(type.holderCardVo?.holderId ?? NO_HOLDER_ID) : null;

/** Amounts that the user has confirmed. The exchange expects them as numbers. */
const paymentOf = (type: CardTypeDetail, { amount, fee, price, total }: CardCosts) => ({
  cardTypeId: toNumericId(type.cardTypeId),
  symbol: 'USDT',
  rechargeAmount: amount.toNumber(),
  fee: fee.toNumber(),
  // The exchange expects its own text here, such as "10.00".
  cardPrice: type.openCardAmount ?? price.toString(),
  openCardTotalAmount: total.toNumber(),
});

/** Returns the body of `openCard`, which also creates the holder. */
export const openCardBody = (type: CardTypeDetail, fields: HolderFields, costs: CardCosts) => ({
  ...personOf(fields),
  ...paymentOf(type, costs),
});

/** Returns the body of `openCardRecharge`, for a holder who exists already. */
export const openCardRechargeBody = (
  type: CardTypeDetail,
  fields: HolderFields,
  costs: CardCosts,
) => ({
  ...openCardBody(type, fields, costs),
  holderId: holderIdOf(type) ?? toNumericId(NO_HOLDER_ID),
  originalMerchantOrderNo: type.holderCardVo?.merchantOrderNo ?? '',
  merchantOrderNo: type.holderCardVo?.createHolderOrderNo ?? '',
});
