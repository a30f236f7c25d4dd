/*
 * Offers the loaded providers in a selection field and stores the chosen one in the form.
 * LoadState covers loading and the empty list, which gets a reload button, and passes the loaded
 * providers to the field. The field opens an option sheet that answers with an index into that
 * same list.
 */
import { Store } from 'lucide-react';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { ReloadButton } from '@/ui-kit/LoadState/ReloadButton';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { Picture } from '@/ui-kit/Picture/Picture';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import type { BuyCryptoService } from '../queries';
import type { BuyingForm } from './useBuyingForm';

const ServiceLogo = ({ logo }: { readonly logo: string | undefined }) => (
  <Picture
    source={logo}
    size={24}
    className="rounded-full"
    missing={<Icon icon={Store} size={22} className="text-secondary" />}
  />
);

/** First step: the provider that sells the coins. */
export function ServiceStep({ form }: { readonly form: BuyingForm }) {
  const t = useText();
  // This service may be one the form filled in because it is the sole provider, so the field can
  // show a value before the user has chosen anything.
  const { service, services, choose } = form;
  const title = t('assets_stepSelectService');
  const chooseService = async (options: readonly BuyCryptoService[]) => {
    // Providers are matched by name, so the mark survives a reload that creates new objects. With
    // none chosen, findIndex gives -1.
    const index = await chooseOption({
      title,
      selected: options.findIndex(({ name }) => name === service?.name),
      options: options.map(({ name, logo }) => ({
        label: name,
        leading: <ServiceLogo logo={logo} />,
      })),
    });
    // Compare with undefined, not for truthiness: index 0 is the first provider. Choosing a
    // different one makes withChoice reset the rest of the form.
    if (index !== undefined) choose({ service: options[index] ?? null });
  };
  return (
    <LoadState
      compact
      of={services}
      empty={
        <EmptyState
          compact
          text={t('buying_noService')}
          action={<ReloadButton onReload={services.refetch} />}
        />
      }
    >
      {(options) => (
        <SelectField
          label={title}
          leading={<ServiceLogo logo={service?.logo} />}
          value={service?.name ?? ''}
          placeholder={t('assets_pleaseSelect')}
          onOpen={() => chooseService(options)}
        />
      )}
    </LoadState>
  );
}
