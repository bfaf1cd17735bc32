export { styles } from './styles';
export { TextInputImage } from './TextInputImage';
export { TextInputNormal, type TextInputNormalHandle, type TextInputNormalProps } from './TextInputNormal';
export {
  TextInputPassword,
  type TextInputPasswordHandle,
} from './TextInputPassword';
export { TextInputSmsCode } from './TextInputSmsCode';
