import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { Picture } from '@/ui-kit/Picture/Picture';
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

interface CountryRequest {
  readonly title: string;
  /** Its "CN", or the "+86" where no more is known. */
  readonly selected: string;
  readonly showsDialCode: boolean;
}

async function choose({ title, selected, showsDialCode }: CountryRequest) {
  const countries = await whileLoading(loadCountries().catch(() => null));
  if (!countries) {
    showToast(l10nTranslate('common_loadError'));
    return undefined;
  }
  const known = SHARED.get(selected) ?? selected;
  return chooseFromSearch({
    title,
    items: countries.map((country) => ({
      ...country,
      label: country.name,
      leading: <Picture source={country.flag} fit="cover" className="h-4 w-6 rounded-xs" />,
      ...(showsDialCode ? { detail: country.dialCode } : { keywords: country.dialCode }),
    })),
    selected: countries.find(({ code, dialCode }) => code === known || dialCode === known)?.code,
  });
}

/**
 * Lets the user choose the country or region of a phone number. `selected` is its "CN", or the
 * "+86" where no more is known. Undefined when they choose none.
 */
export const chooseDialCode = (selected: string): Promise<Country | undefined> =>
  choose({ title: l10nTranslate('mine_selectPhoneAreaCode'), selected, showsDialCode: true });

/** The same for where somebody comes from. */
export const chooseCountry = (selected: string): Promise<Country | undefined> =>
  choose({ title: l10nTranslate('mine_selectCountryRegion1'), selected, showsDialCode: false });
