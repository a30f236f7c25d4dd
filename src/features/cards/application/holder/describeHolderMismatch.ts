import { l10nTranslate } from '@/texts';
import { GENDERS, ID_TYPES } from '../../holderChoices';
import type { CardTypeDetail } from '../CardTypeDetail';
import { type ComparedField, findHolderDifferences } from '../holderForm';
import type { NamedCode } from './HolderSelectField';
import type { HolderForm } from './useHolderForm';

/** Text keys of the field names. */
const LABELS: Readonly<Record<ComparedField, string>> = {
  firstName: 'assets_openCardApplyFirstName',
  lastName: 'assets_openCardApplyLastName',
  birthday: 'assets_birthday',
  areaCode: 'assets_openCardApplyAreaCodeMobile',
  mobile: 'assets_openCardApplyAreaCodeMobile',
  email: 'assets_email',
  country: 'cards_country',
  town: 'cards_city',
  address: 'assets_address',
  postCode: 'assets_postCode',
  gender: 'assets_gender',
  occupation: 'assets_occupation',
  accountPurpose: 'assets_accountPurpose',
  annualSalary: 'assets_annualSalary',
  expectedMonthlyVolume: 'assets_expectedMonthlyVolume',
  nationality: 'assets_nationality',
  idType: 'assets_idType',
  idNumber: 'assets_idNumber',
  idIssueDate: 'assets_idIssueDate',
  idExpiryDate: 'assets_idExpiryDate',
  ssn: 'assets_ssn',
  idFrontId: 'assets_idFrontPhoto',
  idBackId: 'assets_idBackPhoto',
  idHoldId: 'assets_faceSelfiePhoto',
};

const translateNames = (choices: readonly NamedCode[]) =>
  choices.map(({ code, name }) => ({ code, name: l10nTranslate(name) }));

/**
 * If the exchange has stored other data than the user has typed, describes the holder to whom the
 * card would be issued: their name, then each value that differs, one per line. Returns "" if
 * nothing differs.
 */
export function describeHolderMismatch(
  type: CardTypeDetail,
  { typedFields, isPersonal }: Pick<HolderForm, 'typedFields' | 'isPersonal'>,
  occupations: readonly NamedCode[] = [],
): string {
  const { holderCardVo: holder, countryInfoList: countries } = type;
  const differences = findHolderDifferences(type, typedFields, isPersonal);
  if (!holder || differences.length === 0) return '';
  const phone = `${holder.areaCode} ${holder.mobile}`.trim();
  const cities = countries.flatMap(({ cityList }) => cityList);
  const choices: Partial<Record<ComparedField, readonly NamedCode[]>> = {
    gender: translateNames(GENDERS),
    idType: translateNames(ID_TYPES),
    occupation: occupations,
    nationality: countries,
    country: [{ code: holder.country, name: holder.countryName }, ...countries],
    town: [{ code: holder.town, name: holder.townName }, ...cities],
  };
  const valueText = (name: ComparedField) => {
    if (name === 'areaCode' || name === 'mobile') return phone;
    const code = holder[name];
    return choices[name]?.find((choice) => choice.code === code && choice.name)?.name ?? code;
  };
  const lines = differences.map((name) => {
    const label = l10nTranslate(LABELS[name]);
    const isPhoto = `${name}Url` in holder;
    return isPhoto ? label : `${label}: ${valueText(name)}`;
  });
  return [`${holder.firstName} ${holder.lastName}`.trim(), ...new Set(lines)].join('\n');
}
