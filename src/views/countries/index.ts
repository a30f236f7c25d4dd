export { chooseCountry, chooseDialCode } from './chooseDialCode';
export { fetchDialCode, loadCountries, usualDialCode } from './countries';
