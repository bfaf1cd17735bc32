export { styles } from './inputs/styles';
export { TextInputImage } from './inputs/TextInputImage';
export { TextInputNormal, type TextInputNormalHandle, type TextInputNormalProps } from './inputs/TextInputNormal';
export {
  TextInputPassword,
  type TextInputPasswordHandle,
  type TextInputPasswordProps,
} from './inputs/TextInputPassword';
export { TextInputSmsCode } from './inputs/TextInputSmsCode';
