import { useSystemStore } from '@/core'
import { useTabs, useLoad } from '@/kit'
import { getPosts, type RankingKind } from '../api'
import { ledPost, ownPosts } from '../model/posts'

const entriesOf = (posts: readonly string[]) => posts.map(post => ({ value: post, label: post }))

/** The job whose people the ranking compares. Workers choose among the jobs that concern them, leaders among all jobs. */
export function usePostChoice(kind: RankingKind, { own }: { own: boolean }) {
  const roles = useSystemStore().sessionInfo?.roleList ?? []
  if (own) return useTabs(() => entriesOf(ownPosts(roles, kind)))
  const posts = useLoad({ load: () => getPosts(kind), empty: [] })
  return useTabs(() => entriesOf(posts.data), { initial: () => ledPost(roles, kind), source: posts })
}
