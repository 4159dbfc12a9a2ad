import type { QueryKey, UseMutationOptions, UseMutationResult, UseQueryResult } from '@tanstack/react-query'
import type { InputOf, OutputOf, Route, Router } from '@/contract/builder'
import type { RequestOptions } from './sendRequest'
import type { ServiceResponse } from './serviceResponse'

export type ResponseOf<R extends Route> = {
  [S in keyof R['responses']]: ServiceResponse<S, OutputOf<R['responses'][S]>>
}[keyof R['responses']]

type SuccessStatus = 200 | 201 | 202 | 204
export type SuccessResponseOf<R extends Route> = Extract<ResponseOf<R>, { status: SuccessStatus }>

/** A response with a status outside 200 to 299, or the error of a request without a valid response. */
export type CallFailure = ServiceResponse | Error

type Field<Name extends string, S> = unknown extends S
  ? unknown
  : S extends undefined
    ? unknown
    : undefined extends InputOf<S>
      ? { [N in Name]?: InputOf<S> }
      : Record<string, never> extends InputOf<S>
        ? { [N in Name]?: InputOf<S> }
        : { [N in Name]: InputOf<S> }

export interface CallOptions extends RequestOptions {
  /**
   * The viewer who made this request. Set it for requests that may be sent later, such as retries: they fail with a
   * `ViewerChangedError` if another viewer has signed in since then.
   */
  viewerId?: string
}

export type RequestOf<R extends Route> = Field<'params', R['pathParams']> &
  Field<'query', R['query']> &
  Field<'body', R['body']> &
  CallOptions

type Arguments<T> = Record<string, never> extends T ? [request?: T] : [request: T]

export interface QueryOptions<R extends Route> {
  queryKey: QueryKey
  queryData?: RequestOf<R>
  staleTime?: number
  enabled?: boolean
}

export type MutationOptions<R extends Route> = Pick<
  UseMutationOptions<SuccessResponseOf<R>, CallFailure, RequestOf<R>, unknown>,
  'onMutate' | 'onSuccess' | 'onError' | 'onSettled' | 'gcTime' | 'scope'
>

interface QueryMethods<R extends Route> {
  /** Resolves for every status code. Rejects if there is no valid response, or if the viewer has changed. */
  query(...request: Arguments<RequestOf<R>>): Promise<ResponseOf<R>>
  /**
   * Like `query`, but also rejects for a status outside 200 to 299, so that the query cache never stores an error as
   * data.
   */
  queryOrFail(...request: Arguments<RequestOf<R>>): Promise<SuccessResponseOf<R>>
  useQuery(options: QueryOptions<R>): UseQueryResult<SuccessResponseOf<R>, CallFailure>
}

interface MutationMethods<R extends Route> {
  /** Resolves for every status code. Rejects if there is no valid response, or if the viewer has changed. */
  mutate(...request: Arguments<RequestOf<R>>): Promise<ResponseOf<R>>
  useMutation(
    options?: MutationOptions<R>,
  ): UseMutationResult<SuccessResponseOf<R>, CallFailure, RequestOf<R>, unknown>
}

/** The type of the API client, in which `api.v4.discovery.shelves` calls the route `v4.discovery.shelves`. */
export type ClientOf<N> = N extends Route
  ? N['method'] extends 'GET'
    ? QueryMethods<N>
    : MutationMethods<N>
  : N extends Router<infer R>
    ? { readonly [K in keyof R]: ClientOf<R[K]> }
    : { readonly [K in keyof N]: ClientOf<N[K]> }
