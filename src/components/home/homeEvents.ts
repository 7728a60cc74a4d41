declare module '@/config/events' {
  interface AppEvents {
    /** 1 while the home feed is scrolled far down, 0 otherwise. */
    $goto_can_home_top: 0 | 1
    $goto_home_top: object
  }
}

export {}
