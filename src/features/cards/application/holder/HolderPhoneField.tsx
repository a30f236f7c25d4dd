/*
 * One phone field covers two values of the form, `areaCode` and `mobile`. Typing changes the
 * number, while a tap on the dial code opens a searchable sheet filled from the card type's
 * `areaCodeList`.
 */
import { HOLDER_FIELDS } from '@/lib/cards';
import { useText } from '@/texts';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { Picture } from '@/ui-kit/Picture/Picture';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import type { HolderForm } from './useHolderForm';

/**
 * Field for the holder's mobile number. Offers only dial codes of countries where the card is
 * issued.
 */
export function HolderPhoneField({ form }: { readonly form: HolderForm }) {
  const t = useText();
  const { fields, change, isLocked, type } = form;
  const label = t('assets_openCardApplyAreaCodeMobile');
  const chooseAreaCode = async () => {
    // The position in the list serves as key because countries can share a dial code, as the
    // United States and Canada share +1.
    const item = await chooseFromSearch({
      title: t('assets_selectPhoneAreaCode'),
      items: type.areaCodeList.map(({ code, name, avatar }, index) => ({
        code,
        key: String(index),
        label: name,
        detail: code,
        leading: <Picture source={avatar} fit="cover" className="h-4 w-6 rounded-xs" />,
      })),
      selected: fields.areaCode,
    });
    // Closing the sheet without a choice keeps the former code and the number.
    if (item) change({ areaCode: item.code });
  };
  // The `minLength` of 0 for a single page must come after the spread of `HOLDER_FIELDS.mobile` to
  // replace its limit.
  return (
    <PhoneField
      label={`* ${label}`}
      placeholder={t('assets_pleaseInput')}
      {...HOLDER_FIELDS.mobile}
      {...(form.isSinglePage && { minLength: 0 })}
      minLengthError={t('assets_pleaseFillInCorrectly', { type: label })}
      dialCode={fields.areaCode}
      onDialCodeClick={() => void chooseAreaCode()}
      value={fields.mobile}
      onChange={(mobile) => change({ mobile })}
      disabled={isLocked('mobile') && isLocked('areaCode')}
    />
  );
}
