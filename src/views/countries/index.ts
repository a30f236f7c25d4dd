export { chooseCountry, chooseDialCode } from './chooseDialCode';
export { defaultDialCodeQuery, fetchDialCode, loadCountries } from './countries';
