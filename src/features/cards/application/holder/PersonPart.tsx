/*
 * Puts all parts of the personal card's form on one page, and each part reads and changes the same
 * `form`. Choices such as the gender come from fixed lists whose names are translated at render.
 * Occupations come from a query instead, which runs when the part appears and can be repeated by a
 * tap.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { l10nTranslate, useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { TextField } from '@/ui-kit/TextField/TextField';
import { showToast } from '@/ui-kit/Toast/showToast';
import { GENDERS } from '../../holderChoices';
import { ipAddress } from '../holderForm';
import { occupationsQuery } from '../queries';
import { BirthdayPart, FormHeader, NameParts, PostCodePart } from './basicParts';
import { ChoicePart } from './ChoicePart';
import { PhonePart } from './PhonePart';
import { PlacePart } from './PlacePart';
import { EmailPart, TextPart } from './TextPart';
import type { HolderForm } from './useHolderForm';
import { PurposePart, SumPart } from './usualParts';

/** Letters that the issuer can print and check. */
const PLAIN_LETTERS = /[A-Za-z0-9\- ]/;

/** Who gets a personal card. */
export function PersonPart({ form }: { readonly form: HolderForm }) {
  const t = useText();
  // The IP address is for display only: it comes from `form.type` rather than the form's fields,
  // and its input is disabled with a handler that does nothing.
  return (
    <div className="space-y-4">
      <FormHeader />
      <NameParts form={form} />
      <ChoicePart
        form={form}
        name="gender"
        label="assets_gender"
        options={GENDERS.map(({ code, name }) => ({ code, name: t(name) }))}
      />
      <BirthdayPart form={form} />
      <OccupationPart form={form} />
      <PurposePart form={form} />
      <SumPart form={form} name="annualSalary" label="assets_annualSalary" />
      <SumPart form={form} name="expectedMonthlyVolume" label="assets_expectedMonthlyVolume" />
      <Divider />
      <PhonePart form={form} />
      <EmailPart form={form} />
      <PlacePart form={form} />
      <TextPart form={form} name="address" label="assets_address" allowed={PLAIN_LETTERS} />
      <PostCodePart form={form} />
      <TextField
        label={`* ${t('assets_ipAddressDetails')}`}
        value={ipAddress(form.type.ip)}
        onChange={() => {}}
        disabled
      />
    </div>
  );
}

/**
 * `ChoicePart` calls `load` only when its options are empty at the tap, so a failed or unfinished
 * first query gets another chance there.
 */
function OccupationPart({ form }: { readonly form: HolderForm }) {
  const client = useQueryClient();
  // The empty default stands for loading and for failure alike.
  const { data = [] } = useQuery(occupationsQuery);
  const load = async () => {
    // `fetchQuery` rejects on failure, and the catch turns that into null. This keeps a failure,
    // which shows the toast, apart from an empty list, which doesn't. A result lands in the same
    // query cache that `useQuery` reads, so `data` is filled for later taps.
    const loaded = await whileLoading(client.fetchQuery(occupationsQuery).catch(() => null));
    if (!loaded) showToast(l10nTranslate('assets_retryError'));
    // After a failure the empty list makes `ChoicePart` stop before it opens a sheet.
    return loaded ?? [];
  };
  return (
    <ChoicePart
      form={form}
      name="occupation"
      label="assets_occupation"
      options={data}
      load={load}
    />
  );
}
