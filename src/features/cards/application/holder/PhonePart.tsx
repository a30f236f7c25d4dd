import { HOLDER_FIELDS } from '@/lib/cards';
import { useText } from '@/texts';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { Picture } from '@/ui-kit/Picture/Picture';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import type { HolderForm } from './useHolderForm';

/** The holder's mobile number, from a country where this card is issued. */
export function PhonePart({ form }: { readonly form: HolderForm }) {
  const t = useText();
  const { fields, change, isLocked, type } = form;
  const label = t('assets_openCardApplyAreaCodeMobile');
  const chooseAreaCode = async () => {
    const item = await chooseFromSearch({
      title: t('assets_selectPhoneAreaCode'),
      // Two countries may share a code.
      items: type.areaCodeList.map(({ code, name, areaCode, avatar }) => ({
        code: areaCode || code,
        label: name,
        detail: code,
        leading: <Picture source={avatar} fit="cover" className="h-4 w-6 rounded-xs" />,
      })),
      selected: type.areaCodeList.find(({ code }) => code === fields.areaCode)?.areaCode,
    });
    if (item) change({ areaCode: item.detail });
  };
  return (
    <PhoneField
      label={`* ${label}`}
      placeholder={t('assets_pleaseInput')}
      {...HOLDER_FIELDS.mobile}
      {...(form.isShort && { minLength: 0 })}
      minLengthError={t('assets_pleaseFillInCorrectly', { type: label })}
      dialCode={fields.areaCode}
      onDialCodeClick={() => void chooseAreaCode()}
      value={fields.mobile}
      onChange={(mobile) => change({ mobile })}
      disabled={isLocked}
    />
  );
}
