export { BimFileEntry } from './BimFileEntry';
export { type Attachment, DocEntry, type FileOption } from './DocEntry';
