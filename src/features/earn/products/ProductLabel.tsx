import { Picture } from '@/ui-kit/Picture/Picture';

/** Badge image that the exchange sends for some products. */
export const ProductLabel = ({ source }: { readonly source: string }) =>
  source && <Picture source={source} size={16} loading={null} missing={null} />;
