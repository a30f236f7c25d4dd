import { expect, test } from 'vitest';
import { cardCosts } from '@/lib/cards';
import { Decimal } from '@/lib/decimal';
import { type CardTypeDetail, type HolderFields, readCardTypeDetail } from './CardTypeDetail';
import {
  findHolderDifferences,
  holderBody,
  initialHolderFields,
  isBusinessStepComplete,
  isDocumentStepComplete,
  isPersonalStepComplete,
  isSinglePageComplete,
  openCardRechargeBody,
} from './holderForm';

const HOLDER = {
  firstName: 'Erika',
  lastName: 'Mustermann',
  birthday: '1990-05-20',
  areaCode: '+49',
  mobile: '17012',
  email: 'a@b.c',
  country: 'DE',
  town: 'DE1',
  address: 'H',
  postCode: '10',
  gender: 'F',
  occupation: 'SOFT',
  nationality: 'DE',
  idType: 'PASSPORT',
  idNumber: 'C0',
  idIssueDate: '2020-01-01',
  idExpiryDate: '2030-01-01',
  idFrontId: 'f',
  idFrontIdUrl: 'https://f',
  idBackId: 'b',
  idBackIdUrl: 'https://b',
  idHoldId: 'h',
  idHoldIdUrl: 'https://h',
};

const typeWith = (more: object): CardTypeDetail => ({
  id: '2',
  ...readCardTypeDetail({ cardTypeId: 102, cardModel: 'b2c', ...more }),
});
const type = typeWith({ holderCardVo: { holderId: 7, merchantOrderNo: 'H1', ...HOLDER } });
const fields = initialHolderFields(type);

test('accepts data from the exchange that has the minimum length', () => {
  expect(
    [
      isBusinessStepComplete,
      isPersonalStepComplete,
      isDocumentStepComplete,
      isSinglePageComplete,
    ].map((isComplete) => isComplete(fields)),
  ).toEqual([true, true, true, true]);
});

test.each<
  [
    Partial<HolderFields>,
    business: boolean,
    personal: boolean,
    documents: boolean,
    singlePage: boolean,
  ]
>([
  [{ mobile: '1701' }, false, false, true, true],
  [{ email: 'a@b' }, false, false, true, false],
  [{ lastName: 'M' }, false, false, true, true],
  [{ town: '' }, false, true, true, false],
  [{ postCode: '1' }, false, false, true, true],
  [{ areaCode: '' }, false, false, true, false],
  [{ occupation: '' }, true, false, true, true],
  [{ accountPurpose: 'Food' }, true, false, true, true],
  [{ annualSalary: '5' }, true, true, true, true],
  [{ idNumber: 'C' }, true, true, false, true],
  [{ idHoldIdUrl: '' }, true, true, false, true],
  [{ ssn: '1' }, true, true, true, true],
])(
  'checks which forms are complete with %j: business %s, personal %s, documents %s, single page %s',
  (change, ...complete) => {
    const changed = { ...fields, ...change };
    const checks = [
      isBusinessStepComplete,
      isPersonalStepComplete,
      isDocumentStepComplete,
      isSinglePageComplete,
    ];
    expect(checks.map((isComplete) => isComplete(changed))).toEqual(complete);
  },
);

test('sends the default answers unless the user types others', () => {
  expect(holderBody(type, fields, true)).toMatchObject({
    holderId: 7,
    accountPurpose: 'Living Expense',
    annualSalary: 30_000,
    expectedMonthlyVolume: 1000,
    issueDate: '2020-01-01',
    idNoExpiryDate: '2030-01-01',
    idFrontUrl: 'https://f',
    merchantOrderNo: 'H1',
  });
  expect(holderBody(type, { ...fields, annualSalary: '45000' }, true)).toMatchObject({
    annualSalary: 45_000,
  });
});

test.each<[string, Partial<HolderFields>, string[]]>([
  ['a corrected country', { country: 'AT', town: '' }, ['country', 'town']],
  ['another expiry date', { idExpiryDate: '2031-01-01' }, ['idExpiryDate']],
  ['another photo', { idHoldId: 'h2' }, ['idHoldId']],
  ['a new URL for the same photo', { idHoldIdUrl: 'https://h2' }, []],
  ['capital letters', { lastName: 'MUSTERMANN ' }, []],
  ['a field that the exchange does not return', { ssn: '1' }, []],
  ['a cleared income', { annualSalary: '' }, ['annualSalary']],
  ['no purpose instead of the default one', { accountPurpose: '' }, []],
])('compares the typed data with the stored holder: %s, %j', (_, change, names) => {
  const more = { accountPurpose: 'Living Expense', annualSalary: 45_000 };
  const storedType = typeWith({ holderCardVo: { holderId: 7, ...HOLDER, ...more } });
  expect(
    findHolderDifferences(storedType, { ...initialHolderFields(storedType), ...change }, true),
  ).toEqual(names);
});

test("sends no documents for a business card, and no holder ID if the holder doesn't exist yet", () => {
  const body = holderBody(typeWith({ cardModel: 'B2B' }), fields, false);
  expect(body).toMatchObject({ holderId: null, cardModel: 'B2B' });
  expect(Object.keys(body)).not.toContain('idNumber');
});

test.each([
  ['1234567890123456789', '1234567890123456789'],
  [7, 7],
  [-1, null],
  [undefined, null],
])('sends the holder ID %j as %j, so that no second holder is created', (holderId, sentId) => {
  expect(
    holderBody(typeWith({ holderCardVo: { ...HOLDER, holderId } }), fields, true),
  ).toMatchObject({
    holderId: sentId,
  });
});

test('sends all amounts of a payment without rounding them', () => {
  const costs = cardCosts(new Decimal('12.34'), new Decimal('1.5'), new Decimal('10'));
  const pricedType = typeWith({ openCardAmount: '10.00' });
  expect(JSON.stringify(openCardRechargeBody(pricedType, fields, costs))).toContain(
    '"rechargeAmount":12.34,"fee":0.1851,"cardPrice":"10.00","openCardTotalAmount":22.5251',
  );
});
