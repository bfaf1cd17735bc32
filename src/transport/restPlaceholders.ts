/*
 * Fills the placeholders of a path from `values` and passes the result to the function of the same
 * kind in `rest.ts`. Reading one item and deleting use the values for the path only; lists and
 * requests with a body also append them as a query.
 */
import type { QueryValues } from './query';
import type { RequestOptions } from './request';
import * as rest from './rest';

/** The same as the functions in `rest.ts`, for paths with placeholders such as "{projectId}". */
export const covertUrl = rest.covertUrlParams;

export const getData = <T = unknown>(path: string, values: QueryValues = {}, options: RequestOptions = {}) =>
  rest.getData<T>(covertUrl(path, values), {}, options);

export const getDataInfo = getData;

/**
 * Values used in the path appear again in the query: "/a/{id}" with id 1 and x 2 gives
 * "/a/1?id=1&x=2", where `getData` gives "/a/1".
 */
export const getDataList = <T = unknown>(path: string, values: QueryValues = {}, options: RequestOptions = {}) =>
  rest.getData<T>(covertUrl(path, values), values, options);

export const postData = <T = unknown>(
  path: string,
  body: unknown,
  values: QueryValues = {},
  options: RequestOptions = {},
) => rest.postData<T>(covertUrl(path, values), body, values, options);

export const putData = <T = unknown>(
  path: string,
  body: unknown,
  values: QueryValues = {},
  options: RequestOptions = {},
) => rest.putData<T>(covertUrl(path, values), body, values, options);

export const patchData = <T = unknown>(
  path: string,
  body: unknown,
  values: QueryValues = {},
  options: RequestOptions = {},
) => rest.patchData<T>(covertUrl(path, values), body, values, options);

/**
 * Values without a placeholder are dropped.
 */
export const deleteData = <T = unknown>(path: string, values: QueryValues = {}, options: RequestOptions = {}) =>
  rest.deleteData<T>(covertUrl(path, values), {}, options);
