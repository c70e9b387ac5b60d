interface Choice {
  media: 'image' | 'video'
  /** Goes straight to this camera, where there is one. */
  camera?: 'back' | 'front'
  several: boolean
}

let chooser: HTMLInputElement | undefined

/** Opens the phone's file chooser. Gives nothing when the user closes it. */
export function chooseFiles({ media, camera, several }: Choice): Promise<File[]> {
  chooser?.remove()
  const input = chooser = document.createElement('input')
  input.type = 'file'
  input.accept = `${media}/*`
  input.multiple = several
  input.hidden = true
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  document.body.append(input) // some web views forget a chooser that stands nowhere

  return new Promise(resolve => {
    input.onchange = () => resolve([...input.files ?? []])
    input.oncancel = () => resolve([])
    input.click()
  })
}
