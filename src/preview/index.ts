export { type Attachment, DocEntry, type FileOption, fullName } from './DocEntry';
