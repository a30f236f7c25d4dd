import { BirthdayPart, FormHeader, NameParts, PostCodePart } from './basicParts';
import { PhonePart } from './PhonePart';
import { PlacePart } from './PlacePart';
import { EmailPart, TextPart } from './TextPart';
import type { HolderForm } from './useHolderForm';

/** Who gets a business card. */
export const BusinessPart = ({ form }: { readonly form: HolderForm }) => (
  <div className="space-y-4">
    <FormHeader />
    <PhonePart form={form} />
    <EmailPart form={form} />
    <NameParts form={form} />
    <BirthdayPart form={form} />
    <PostCodePart form={form} />
    <PlacePart form={form} />
    <TextPart form={form} name="address" label="assets_address" />
  </div>
);
