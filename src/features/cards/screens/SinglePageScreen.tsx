import { useQuery } from '@tanstack/react-query';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { businessTypeQuery } from '../application/queries';
import { SinglePage } from '../application/SinglePage';

/** Only its address leads here: it is about the first business card of the shop. */
export function SinglePageScreen({ application }: PageArguments<'/zIzavApplyScreen'>) {
  const t = useText();
  const type = useQuery(businessTypeQuery);
  if (type.data) return <SinglePage type={type.data} fields={application?.fields} />;
  return (
    <PageFrame bar={<NavigationBar title={t('assets_openCardApplyTitle')} />}>
      <LoadState of={type} isEmpty={() => true}>
        {() => null}
      </LoadState>
    </PageFrame>
  );
}
