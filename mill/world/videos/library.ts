/*
 * Builds an invented stock of films and courses for a world and finds single ones by id. The
 * builder walks through the subjects from the newest film to the oldest, moving one upload time
 * backwards, and fills each film with likes, keepers and comments before storing it. Nearly all
 * choices draw on one random sequence, so an added, dropped or moved draw changes everything drawn
 * after it.
 */
import { addTime, DAY, HOUR, latestFirst } from '../../clock'
import { answers, brands, emptyCourse, introductions, remarks, scenes, subjects, type Scene } from '../../data/films'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { people, type Person } from '../people/people'
import { comment, type Remarks } from '../remarks/remarks'

export interface Course {
  id: string
  name: string
  films: Film[]
  made: Date
}

export interface Film extends Remarks {
  id: string
  scene: Scene
  cover: number
  title: string
  introduction: string
  brand: string
  /** The number of the film within its course. Each course uses only one of these fields. */
  number: { orderNum?: number, episodeNo?: string }
  course?: Course
  uploader: Person
  uploaded: Date
}

/** All films and courses. `films` includes the films of the courses. */
export const library = defineEntity(world => {
  const chance = world.random('films')
  const everybody = people(world)
  const fans = everybody.filter(() => chance.chance(0.4))
  const coach = everybody.find(({ username }) => username === 'xscoach')!
  const courses: Course[] = []
  const films: Film[] = []

  const writeComments = (film: Film) => {
    const most = film.title === subjects[0]!.films[0] ? 118 : chance.whole(0, 9)
    // Sorted, so that an answer is never dated before the comment it answers.
    const times = Array.from(
      { length: most },
      () => film.uploaded.getTime() + chance.next() * (world.began.getTime() - film.uploaded.getTime()),
    ).sort((a, b) => a - b)
    for (const time of times) {
      const lastComment = film.comments.at(-1)
      // The uploader answers only somebody else's comment, so two answers never follow each other.
      const isAnswer = !!lastComment && lastComment.writer !== film.uploader && chance.chance(0.25)
      const added = comment(world, film, {
        writer: isAnswer ? film.uploader : chance.pick(fans),
        at: new Date(time),
        content: chance.pick(isAnswer ? answers : remarks),
        files: !isAnswer && chance.chance(0.06) ? `photo-${chance.whole(1, 12)}` : '',
        answers: isAnswer ? lastComment : undefined,
      })
      // Cubing keeps most counts low: a draw of 0.5 gives 0.125 * 24 = 3 likes, and 23 is the
      // limit.
      for (const fan of fans.slice(0, Math.floor(chance.next() ** 3 * 24))) added.likedBy.add(fan)
    }
  }

  // The head start of 5 hours keeps the keeping times, an hour after each upload, before the
  // world's beginning.
  let uploaded = world.began.getTime() - 5 * HOUR
  for (const { scene, course: name, numbers, films: titles } of subjects) {
    const uploader = chance.pick(everybody.filter(({ post }) => post.name === scenes[scene].by))
    // `uploaded` hasn't moved yet, so a course is dated like its newest film.
    const course: Course | undefined = name ? { id: String(601 + courses.length), name, films: [], made: new Date(uploaded) } : undefined
    if (course) courses.push(course)
    const brand = chance.pick(brands)
    // Films are created newest first, so the last part of a course comes first.
    for (const [place, title] of [...titles.entries()].reverse()) {
      const film: Film = {
        id: String(7001 + films.length),
        scene,
        cover: 1 + films.length % 3,
        title,
        introduction: chance.pick(introductions),
        brand,
        number: numbers ? { [numbers[0]]: numbers[0] === 'episodeNo' ? String(1 + place * numbers[1]) : 1 + place * numbers[1] } : {},
        course,
        uploader,
        uploaded: new Date(uploaded),
        likedBy: new Set(fans.filter(() => chance.chance(0.3))),
        keptBy: new Map(),
        comments: [],
      }
      for (const fan of fans) if (fan !== coach && chance.chance(0.06)) film.keptBy.set(fan, new Date(uploaded + HOUR))
      // The coach skips the second film and every fourth one after it, without a draw.
      if (films.length % 4 !== 1) film.keptBy.set(coach, new Date(uploaded + HOUR))
      writeComments(film)
      films.push(film)
      // Parts arrive last to first, so putting each in front restores their order.
      course?.films.unshift(film)
      uploaded -= chance.whole(16, 240) * HOUR
    }
  }
  courses.push({ id: String(601 + courses.length), name: emptyCourse, films: [], made: addTime(world.began, -2 * DAY) })
  // The empty course was added last but may be newer than others, hence the sorting.
  return { films, courses: courses.sort(latestFirst(({ made }) => made)) }
})

/**
 * Ids are compared as text, so 7001 and '7001' find the same film.
 */
export const filmOf = (world: World, id: unknown) => library(world).films.find(film => film.id === String(id)) ?? refuse('视频不存在')
export const courseOf = (world: World, id: unknown) => library(world).courses.find(course => course.id === String(id)) ?? refuse('合集不存在')
