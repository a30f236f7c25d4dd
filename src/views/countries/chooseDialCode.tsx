import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type Country, loadCountries } from './countries';

/** What shares a code with others is found by its first: +1 is the United States'. */
const SHARED = new Map([
  ['+1', 'US'],
  ['+7', 'RU'],
  ['+39', 'IT'],
  ['+44', 'GB'],
  ['+47', 'NO'],
  ['+61', 'AU'],
]);

/**
 * Lets the user choose the country or region of a phone number. `selected` is its "CN", or the
 * "+86" where no more is known. Undefined when they choose none.
 */
export async function chooseDialCode(selected: string): Promise<Country | undefined> {
  const countries = await whileLoading(loadCountries()).catch(() => null);
  if (!countries) {
    showToast(l10nTranslate('common_loadError'));
    return undefined;
  }
  const known = SHARED.get(selected) ?? selected;
  return chooseFromSearch({
    title: l10nTranslate('mine_selectPhoneAreaCode'),
    items: countries.map((country) => ({
      ...country,
      label: country.name,
      leading: <img src={country.flag} alt="" className="h-4 w-6 rounded-xs object-cover" />,
      detail: country.dialCode,
    })),
    selected: countries.find(({ code, dialCode }) => code === known || dialCode === known)?.code,
  });
}
