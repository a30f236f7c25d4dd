/*
 * Props of a component that displays the order form's read-only view.
 */
import type { FuturesOrderFormView } from './useFuturesOrderForm';

export interface FormProps {
  readonly view: FuturesOrderFormView;
}
