export { NewPasswordField } from './NewPasswordField';
