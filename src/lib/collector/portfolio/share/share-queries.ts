/*
 * Defines how the share pages fetch and cache their data, and builds the public link. The first
 * part of each query key is the name by which the share actions invalidate it.
 */
import { queryOptions } from '@tanstack/react-query'
import { getMyShare, getPublicShare, listMyShareableItems } from '@/lib/portfolio-share.functions'

/**
 * In milliseconds, so half a minute.
 */
const FRESH_FOR = 30_000

/** Never cached: a form with outdated settings would publish cards that were hidden on another device. */
export const ownShareQuery = (userId: string) =>
  queryOptions({
    queryKey: ['portfolio-share', userId],
    queryFn: () => getMyShare(),
    staleTime: 0,
    gcTime: 0,
  })

export const shareableItemsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['portfolio-share-items', userId],
    queryFn: () => listMyShareableItems(),
    staleTime: FRESH_FOR,
  })

export const publicShareQuery = (token: string) =>
  queryOptions({
    queryKey: ['public-share', token],
    queryFn: () => getPublicShare({ data: { token } }),
    staleTime: 0,
    refetchOnMount: 'always',
    refetchOnWindowFocus: false,
  })

/**
 * Needs a browser, since it reads the origin from the window.
 */
export const shareLink = (token: string) => `${window.location.origin}/portfolio/share/${token}`
