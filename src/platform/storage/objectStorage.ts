import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { fromUint8Array } from 'js-base64';
import { type Upload, upload } from '#/platform/transfer';
import type { Progress } from '../internal/httpTypes';

/** A bucket in a cloud storage, with temporary credentials. */
export interface Bucket {
  endpoint: string;
  bucketName: string;
  accessKeyId: string;
  accessKeySecret: string;
  securityToken?: string;
}

/** The two storages use different names for the credentials in a URL. */
const names = {
  oss: { id: 'OSSAccessKeyId', token: 'security-token' },
  obs: { id: 'AccessKeyId', token: 'x-obs-security-token' },
};

export type StorageKind = keyof typeof names;

const SECONDS_TO_BEGIN = 3600;
const TYPE = 'application/octet-stream';

const signText = (text: string, secret: string): string =>
  fromUint8Array(hmac(sha1, utf8ToBytes(secret), utf8ToBytes(text)));

/** Returns a signed URL for uploading one file. It does not contain the secret. */
const signedAddress = (kind: StorageKind, bucket: Bucket, objectKey: string): string => {
  const { endpoint, bucketName, accessKeyId, accessKeySecret, securityToken } = bucket;
  const { id, token } = names[kind];
  const expires = Math.floor(Date.now() / 1000) + SECONDS_TO_BEGIN;
  const resource = `/${bucketName}/${objectKey}${securityToken ? `?${token}=${securityToken}` : ''}`;
  const signature = signText(['PUT', '', TYPE, expires, resource].join('\n'), accessKeySecret);
  const [, scheme = 'https://', host = ''] = /^(https?:\/\/)?(.*?)\/*$/.exec(endpoint) ?? [];
  const passes = {
    [id]: accessKeyId,
    Expires: expires,
    Signature: signature,
    ...(securityToken && { [token]: securityToken }),
  };
  const query = Object.entries(passes).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  const path = objectKey.split('/').map(encodeURIComponent).join('/');
  return `${scheme}${bucketName}.${host}/${path}?${query.join('&')}`;
};

/** Uploads one of the client's files to a cloud storage. */
export const putObject = (
  kind: StorageKind,
  bucket: Bucket,
  objectKey: string,
  path: string,
  onProgress?: Progress,
): Upload =>
  upload({
    url: signedAddress(kind, bucket, objectKey),
    method: 'PUT',
    headers: { 'Content-Type': TYPE },
    file: { path, name: objectKey, type: TYPE },
    onProgress,
  });
